#include "game/foundation/outside_touch.h"

#include "engine/core/clock.h"

void OutsideTouch::OnEnable() { shown = now.real; }

void OutsideTouch::OnTouchDown(const Touch&) {
  static constexpr double OPENING = 0.4;  // seconds that the card takes to open
  if (!onlyBackKey && now.real - shown >= OPENING) closes.Raise();
}

SCENE_NAMES(OutsideTouch, closes, onlyBackKey)
