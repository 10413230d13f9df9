// A picture in the world, around its pivot.
#pragma once
#include "engine/graphics/drawable.h"
#include "engine/graphics/material.h"
#include "engine/graphics/picture.h"

class Sprite : public Drawable {
public:
  Ref<Picture> picture;
  Color color;
  bool flipX = false, flipY = false;
  float flash = 0;         // 1: all colour and no picture
  Vec2 size;               // stretched to this, in nine parts if it has borders; 0 0: the picture's own
  Ref<Material> material;  // none: the ordinary one
  Ref<Picture> mask;       // shows only where this one, drawn at the same place, is opaque

  Box Bounds() const;  // around its node, unturned

  void Draw(Painter& painter) override;

  SCENE_COMPONENT(Sprite, Drawable)
};
