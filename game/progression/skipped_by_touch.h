// Lets impatient players jump to the end of a page's steps: `node->GetOrAdd<SkippedByTouch>()->Watch(steps);`
// A page in several parts hands them over one after the other, and each takes a touch of its own.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class SkippedByTouch : public Component {
public:
  void Watch(Sequence steps);

  void OnFrame() override;

private:
  Sequence steps;
  double ready = 0;  // real time: fingers may still be busy with the battle

  SCENE_COMPONENT(SkippedByTouch, Component)
};
