// The way into matches for gems: it signs the player in to the partner platform, and opens that lobby.
#pragma once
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

// In the internet lobby: the button that leads to matches for gems, and the purse that goes with them.
class PartnerLobby : public Component {
public:
  static inline Global<bool> justEntered{false};

  Ref<Node> entry, gems;
  void Switch();
  static void Leave();  // back to all other matches
  void OnStart() override;
  void OnDestroy() override;

  SCENE_COMPONENT(PartnerLobby, Component)
};
