// One picture again and again along a way: aim lines, dotted paths. The pictures turn with the way and may run along
// it.
#pragma once
#include "engine/graphics/drawable.h"
#include "engine/graphics/picture.h"

class SpriteLine : public Drawable {
public:
  Ref<Picture> picture;
  std::vector<Vec2> points;  // as seen from its node
  float spacing = 0.4f;      // between the middles of two pictures
  float speed = 0;           // at which they run towards the end, in units a second
  Vec2 scale{1, 1};
  Color color;
  float fadeIn = 0, fadeOut = 0;  // lengths at the start and at the end over which they appear and go

  float Length() const;
  void Draw(Painter& painter) override;

  SCENE_COMPONENT(SpriteLine, Drawable)
};
