#include "game/tutorial/lesson.h"

#include <stdexcept>

void Lesson::CheckSettings() {
  if (steps.empty()) throw std::runtime_error("a lesson has steps");
  for (auto& step : steps)
    if (step.until == LessonGoal::RingEmpty && step.aim == Model::AimTarget::NA)
      throw std::runtime_error("a step that lasts until a ring is empty says by \"aim\" which one");
}

SCENE_NAMES(Lesson, steps)
