// Leads on by itself as soon as its scene begins.
#pragma once
#include "engine/core/component.h"

class TransitionScene : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(TransitionScene, Component)
};
