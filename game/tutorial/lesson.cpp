#include "game/tutorial/lesson.h"

#include <stdexcept>

void Lesson::CheckSettings() {
  if (steps.empty()) throw std::runtime_error("a lesson needs at least one step");
  for (auto& step : steps)
    if (step.until == LessonGoal::RingEmpty && step.aim == Model::AimTarget::NA)
      throw std::runtime_error("a step with until=\"RingEmpty\" needs \"aim\", which selects the ring");
}

SCENE_NAMES(Lesson, steps)
