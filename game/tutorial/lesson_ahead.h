// The cards before the first battle, and the way on from them.
#pragma once
#include "engine/core/component.h"

class LessonAhead : public Component {
public:
  void GoOn();

  SCENE_COMPONENT(LessonAhead, Component)
};
