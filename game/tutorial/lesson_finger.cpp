#include "game/tutorial/lesson_finger.h"

#include "engine/core/clock.h"
#include "engine/ui/touch.h"

void LessonFinger::OnFrame() {
  const bool plays = Plays(), rests = std::ranges::all_of(input->touches, &Touch::Over);
  idle = plays && rests ? idle + now.delta : 0;
  inVain = plays && Left() == std::exchange(left, Left()) ? inVain + now.delta : 0;
  if (rests && inVain > despairs) Rescue();
  FingerHint::OnFrame();
}

void LessonFinger::LetGo() {
  if (idle > givesUp) Help();
}

SCENE_NAMES(LessonFinger, hesitates, givesUp, despairs)
