// A text that stands in the world, among sprites: scores that pop up, names over fighters.
#pragma once
#include "engine/graphics/drawable.h"
#include "engine/text/text_block.h"

class WorldText : public Drawable, public TextSettings {
public:
  std::string text;  // with tags
  Color color;
  Vec2 box;  // 0: as large as it gets. Sizes are the canvas's, 72 to a unit of the world

  void Draw(Painter& painter) override;

private:
  TextBlock block;

  SCENE_COMPONENT(WorldText, Drawable)
};
