#include "game/progression/skipped_by_touch.h"

#include "engine/ui/touch.h"

void SkippedByTouch::Watch(Sequence next) {
  steps = std::move(next);
  ready = now.real + 1;
}

void SkippedByTouch::OnFrame() {
  if (now.real > ready && steps.Playing() && input->AnythingPressed()) steps.Complete();
}

SCENE_NAMES(SkippedByTouch)
