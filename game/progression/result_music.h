// Calm music for a page of results once the outcome's own piece is over; the screens that follow go on with it.
#pragma once
#include "engine/core/component.h"

class ResultMusic : public Component {
public:
  void OnFrame() override;

  SCENE_COMPONENT(ResultMusic, Component)
};
