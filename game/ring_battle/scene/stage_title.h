// In the adventure no clock runs: there it says which stage is played.
#pragma once
#include "engine/core/component.h"

class StageTitle : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(StageTitle, Component)
};
