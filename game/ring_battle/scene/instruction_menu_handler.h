// Lays out the classic battle's display for what is played: in the adventure, where no clock runs, it tells the stage.
#pragma once
#include "engine/core/component.h"

class instructionMenuHandler : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(instructionMenuHandler, Component)
};
