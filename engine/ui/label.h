// What the controls know of a text: its words, and where its letters stand. Text and RichText derive from it.
#pragma once
#include <string>

#include "engine/ui/graphic.h"

class Label : public Graphic {
public:
  std::string text;  // UTF-8

  // Looks like another style from now on, and tells which one it had. For controls that change their look.
  virtual std::string TakeStyle(const std::string& style) { return {}; }

  // For typing in it. `byte` counts in `text`, `box` is the rectangle it is drawn in.
  virtual Box Caret(size_t byte, const Box& box) const = 0;     // the line before that letter, without width
  virtual size_t ByteAt(Vec2 point, const Box& box) const = 0;  // the letter border nearest to a point

  SCENE_COMPONENT(Label, Graphic)
};
