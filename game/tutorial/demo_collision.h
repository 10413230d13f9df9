// Six bubbles that pop around the first praise of a lesson, one of each colour.
#pragma once
#include "engine/core/component.h"

class DemoCollision : public Component {
public:
  void OnStart() override;

private:
  Routine Vanish();

  SCENE_COMPONENT(DemoCollision, Component)
};
