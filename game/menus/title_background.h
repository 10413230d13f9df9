// A picture that drifts sideways without end, behind a menu.
#pragma once
#include <memory>

#include "engine/core/component.h"
#include "engine/graphics/material.h"

class titleBackground : public Component {  // on a node with an Image whose left edge goes on at its right one
public:
  void OnCreate() override;
  void OnFrame() override;

private:
  float waveSpeed = 0.01f;             // widths a second
  std::unique_ptr<Material> material;  // of this picture alone

  SCENE_COMPONENT(titleBackground, Component)
};
