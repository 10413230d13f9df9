// The way into matches for gems: it signs the player in to the partner platform, and opens that lobby.
#pragma once
#include "game/foundation/dynamic_panel.h"

class QJPlatformMode : public DynamicUISingleton<QJPlatformMode> {
public:
  void Enter();  // signs in first, if need be
  void OnLoginZORPDone();
  static void SetupTOZORPLobby();

private:
  void ReadProfile(bool maySignIn);
  void SignIn();

  SCENE_COMPONENT(QJPlatformMode, DynamicUISingleton<QJPlatformMode>)
};
