// Asks whether to quit the game when Escape is pressed on a title screen. It belongs to one of the screen's buttons,
// and works only while that button can be pressed.
#pragma once
#include "engine/core/component.h"

class LeaveQuestion : public Component {
public:
  void OnLateFrame() override;

  SCENE_COMPONENT(LeaveQuestion, Component)
};
