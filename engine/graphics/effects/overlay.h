// Covers all that the camera sees: fades to black, flashes, tints, a picture over the whole screen.
#pragma once
#include "engine/graphics/drawable.h"
#include "engine/graphics/material.h"
#include "engine/graphics/picture.h"

class Overlay : public Drawable {
public:
  Color color{0, 0, 0, 1};
  Ref<Picture> picture;  // stretched over the screen; null: plain colour
  Ref<Material> material;

  Overlay() { order = 1000; }
  void Draw(Painter& painter) override;

  SCENE_COMPONENT(Overlay, Drawable)
};
