// Mirrors the lesson for left-handed players: the boards, the buttons and everything beside them change sides.
#pragma once
#include "engine/core/component.h"

class TogglerForInteractiveTutorial : public Component {
public:
  void onFlip();

  SCENE_COMPONENT(TogglerForInteractiveTutorial, Component)
};
