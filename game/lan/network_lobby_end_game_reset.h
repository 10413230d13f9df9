// The scene "NetworkReset", which loads before and after every LAN match. It closes the connection between the two
// devices and opens the next scene.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"

class NetworkLobby_EndGameReset : public Component {
public:
  static inline Global<std::string> NextScene;  // opened after the next reset; "": the lobby

  static void SwitchTo(const std::string& nextScene);
  static void LeaveMatch();  // ends a match whose opponent has disconnected
  static void ForceShutdown();

  void OnStart() override { Start(&NetworkLobby_EndGameReset::Reset); }

private:
  Routine Reset();

  SCENE_COMPONENT(NetworkLobby_EndGameReset, Component)
};
