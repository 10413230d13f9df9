// Signs the player in to the partner platform and opens the lobby for gem matches.
#pragma once
#include "game/foundation/dynamic_panel.h"

class QJPlatformMode : public DynamicUISingleton<QJPlatformMode> {
public:
  void Enter();  // signs in first, if necessary
  void OnLoginZORPDone();
  static void SetupTOZORPLobby();

private:
  void ReadProfile(bool maySignIn);
  void SignIn();

  SCENE_COMPONENT(QJPlatformMode, DynamicUISingleton<QJPlatformMode>)
};
