// Where every match in one house begins and ends: shuts the link between the two devices down and leads on.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"

class NetworkLobby_EndGameReset : public Component {
public:
  static inline Global<std::string> NextScene;  // to open after the next reset; none: the lobby

  static void SwitchTo(const std::string& nextScene);
  static void GiveUp();  // the other side is gone, perhaps in the middle of a match
  static void ForceShutdown();

  void OnStart() override { Start(&NetworkLobby_EndGameReset::Reset); }

private:
  Routine Reset();

  SCENE_COMPONENT(NetworkLobby_EndGameReset, Component)
};
