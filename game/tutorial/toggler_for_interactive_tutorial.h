// Mirrors the lesson for the other hand: the player's board, what they press and all that stands beside it change
// sides.
#pragma once
#include "engine/core/component.h"

class TogglerForInteractiveTutorial : public Component {
public:
  void onFlip();

  SCENE_COMPONENT(TogglerForInteractiveTutorial, Component)
};
