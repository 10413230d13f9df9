// The player's choice between the two battles: the switch for it, and the way into whichever is on.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/foundation/game_mode.h"

class ModeSelectionScript : public Component {  // beside a toggle, which shows and keeps the choice
public:
  static bool PlaysClassic();
  static const char* BattleScene();         // for the mode that is set
  static void loadLevelMap(GameMode mode);  // plays the stage that was chosen
  void TryClassic();                        // a puzzle without an end, to find out how it is played
  static inline Global<bool> triedFromPractice{false};

  void OnCreate() override;

private:
  void Choose(bool classic);

  SCENE_COMPONENT(ModeSelectionScript, Component)
};
