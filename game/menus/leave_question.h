// On a button of the title screens: where that can be pressed, Escape asks whether to leave the game.
#pragma once
#include "engine/core/component.h"

class LeaveQuestion : public Component {
public:
  void OnLateFrame() override;

  SCENE_COMPONENT(LeaveQuestion, Component)
};
