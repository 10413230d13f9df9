// Holds the place of the first lesson: says what is to come and leads on to what follows it.
#pragma once
#include "engine/core/component.h"

class LessonAhead : public Component {
public:
  void GoOn();

  SCENE_COMPONENT(LessonAhead, Component)
};
