// Switches between the standard and the classic battle, and starts a trial of the classic one.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/foundation/game_mode.h"

class ModeSelectionScript : public Component {  // its node needs a Toggle, which shows the current choice
public:
  static void loadLevelMap(GameMode mode);  // starts a battle on the selected stage
  void TryClassic();                        // starts an endless puzzle in which players learn the controls
  static inline Global<bool> trialStartedFromPractice{false};

  void OnCreate() override;

private:
  void Choose(bool classic);

  SCENE_COMPONENT(ModeSelectionScript, Component)
};
