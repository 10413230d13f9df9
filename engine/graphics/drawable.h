// What stands in the one drawing order: sprites, texts, trails, particles, canvases.
// By sorting order first, then depth (far things first), then as the scene lists them.
#pragma once
#include "engine/core/component.h"

class Painter;

class Drawable : public Component {
public:
  int order = 0;  // greater is in front
  int layer = 0;  // a camera draws only what is in its own layer

  virtual void Draw(Painter& painter) = 0;  // only while enabled and shown

  void OnEnable() override;  // joins the order; a derived hook calls this one first
  void OnDisable() override;

private:
  friend class DrawingOrder;
  uint32_t place = 0;  // in the order, from 1 on

  SCENE_COMPONENT(Drawable, Component)
};
