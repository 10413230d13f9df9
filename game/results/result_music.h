// Starts calm music on a result page when the jingle for the outcome has ended. The next screens continue it.
#pragma once
#include "engine/core/component.h"

class ResultMusic : public Component {
public:
  void OnFrame() override;

  SCENE_COMPONENT(ResultMusic, Component)
};
