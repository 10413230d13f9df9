// A small star that flies off in a random direction and disappears, once, when it is created.
#pragma once
#include "engine/core/component.h"

class PostMatchStarAnim : public Component {
public:
  float distScale = 1;

  void OnCreate() override;

  SCENE_COMPONENT(PostMatchStarAnim, Component)
};
