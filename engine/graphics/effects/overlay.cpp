#include "engine/graphics/effects/overlay.h"

#include "engine/graphics/painter.h"

void Overlay::Draw(Painter& painter) {
  if (color.a <= 0) return;
  if (material) painter.Use(material.Get());
  painter.Quad({}, painter.Visible(), picture ? *picture : Picture::White(), color);
  if (material) painter.Use(nullptr);
}

SCENE_NAMES(Overlay, color, picture, material)
