// The switch between the two battles, and the way into the classic one for who wants to try it.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/foundation/game_mode.h"

class ModeSelectionScript : public Component {  // beside a toggle, which shows and keeps the choice
public:
  static void loadLevelMap(GameMode mode);  // plays the stage that was chosen
  void TryClassic();                        // a puzzle without an end, to find out how it is played
  static inline Global<bool> triedFromPractice{false};

  void OnCreate() override;

private:
  void Choose(bool classic);

  SCENE_COMPONENT(ModeSelectionScript, Component)
};
