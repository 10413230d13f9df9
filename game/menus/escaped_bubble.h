// The last bubble of the fair got away: it rises past the names. Whoever pops it meets a smaller one.
#pragma once
#include "engine/core/component.h"
#include "engine/graphics/effects/particles.h"

class EscapedBubble : public Component {
public:
  Ref<Particles> burst;
  float seconds = 40;  // for its way up

  void Pop();

  void OnStart() override;

private:
  void Rise();

  Vec2 start;

  SCENE_COMPONENT(EscapedBubble, Component)
};
