// What stands in the one drawing order: sprites, trails, particles, canvases.
// By sorting order first, then depth (far things first), then as the scene lists them.
#pragma once
#include "engine/core/component.h"

class Painter;

class Drawable : public Component {
public:
  int order = 0;  // greater is in front

  virtual void Draw(Painter& painter) = 0;  // only while enabled and shown

  void OnEnable() override;   // joins the order; a derived hook calls this one first
  void OnDisable() override;

  SCENE_COMPONENT(Drawable, Component)
};
