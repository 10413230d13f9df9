// Lets impatient players jump to the end of a page's steps: `node->GetOrAdd<SkippedByTouch>()->Watch(steps);`
// A page in several parts hands them over one after the other, and each takes a touch of its own.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class SkippedByTouch : public Component {
public:
  static constexpr float HELD = 0.3f;     // seconds: a touch may be meant for what stood there before
  static constexpr float TAPS_GO_ON = 1;  // so long it may be one of the battle's last

  void Watch(Sequence steps);

  void OnFrame() override;

private:
  Sequence steps;
  double ready = 0;  // real time

  SCENE_COMPONENT(SkippedByTouch, Component)
};

// A pause that a touch ends at once, unless it was meant for what stood there before.
Routine SecondsOrTouch(float seconds, float held = SkippedByTouch::HELD);
