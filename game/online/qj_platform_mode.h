// The way into matches for gems: it signs the player in to the partner platform, and opens that lobby.
#pragma once
#include "engine/ui/image.h"
#include "game/foundation/dynamic_panel.h"

class QJPlatformMode : public DynamicUISingleton<QJPlatformMode> {
public:
  void Enter();  // signs in first, if need be
  void OnLoginZORPDone();
  static void SetupTOZORPLobby();

private:
  void ReadProfileAgain();

  SCENE_COMPONENT(QJPlatformMode, DynamicUISingleton<QJPlatformMode>)
};

// In the internet lobby: the switch between matches for gems and all others, and the purse that goes with the first.
class PartnerLobby : public Component {
public:
  Ref<Node> entry, gems;
  Ref<Image> sign;
  void Switch();
  void OnStart() override;

  SCENE_COMPONENT(PartnerLobby, Component)
};
