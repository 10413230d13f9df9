#include "game/tutorial/lesson_finger.h"

#include "engine/core/clock.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/touch.h"
#include "engine/ui/touch_router.h"

void LessonFinger::NotePress() {
  for (auto& touch : input->touches) {
    if (!touch.Down()) continue;
    const Graphic* hit = GraphicAt(touch.place);
    asksForHelp = !hit || !ControlAbove(hit->node);
  }
}

void LessonFinger::OnFrame() {
  const bool plays = Plays(), rests = std::ranges::all_of(input->touches, &Touch::Over);
  const bool stuck = plays && Left() == std::exchange(left, Left());
  tried = stuck && (tried || !rests);
  idle = plays && rests ? idle + now.delta : 0;
  if (plays) NotePress();
  else asksForHelp = false;
  inVain = stuck ? inVain + now.delta : 0;
  if (rests && tried && inVain > despairs) Rescue();
  FingerHint::OnFrame();
}

void LessonFinger::OnRelease() {
  if (tried && idle > givesUp) Help();
}

SCENE_NAMES(LessonFinger, hesitates, givesUp, despairs)
