#include "engine/graphics/sprite.h"

#include "engine/graphics/painter.h"

Box Sprite::Bounds() const {
  if (!picture) return {};
  if (size == Vec2()) return picture->BoxAroundPivot();
  return {-(picture->pivot * size), (Vec2{1, 1} - picture->pivot) * size};
}

void Sprite::Draw(Painter& painter) {
  const Picture* shown = picture.Get();
  if (!shown || color.a <= 0) return;
  Placement place = node->World();
  if (flipX) place.right = -place.right;
  if (flipY) place.up = -place.up;
  if (mask) {
    painter.BeginMask();
    painter.Quad(place, mask->BoxAroundPivot(), *mask, {});
    painter.EndMask();
  }
  if (material) painter.Use(material.Get());
  if (size != Vec2() && shown->HasBorder()) painter.NineSlice(place, Bounds(), *shown, color);
  else painter.Quad(place, Bounds(), *shown, color, flash);
  if (material) painter.Use(nullptr);
  if (mask) painter.PopClip();
}

SCENE_NAMES(Sprite, picture, color, flipX, flipY, flash, size, material, mask)
