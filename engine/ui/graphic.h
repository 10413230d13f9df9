// What an interface object shows: the base of pictures and texts. It stands in a canvas, in a rectangle.
#pragma once
#include "engine/core/component.h"
#include "engine/core/geometry.h"

class Painter;

class Graphic : public Component {
public:
  Color color;
  bool touchable = true;  // takes touches, however transparent

  // `place` is its node's in the world, `box` its rectangle around the pivot, `opacity` what the groups above it leave.
  virtual void Draw(Painter& painter, const Placement& place, const Box& box, float opacity) = 0;
  virtual bool Covers(Vec2 point, const Box& box) const { return box.Contains(point); }  // does a touch there hit it?
  virtual Vec2 PreferredSize() const { return {}; }  // for layouts

  SCENE_COMPONENT(Graphic, Component)
};
