// A label for tests and benchmarks: letters of one width, so that one can tell where they stand.
#pragma once
#include "engine/ui/label.h"

class PlainLabel : public Label {
public:
  static constexpr float letter = 10;
  void Draw(Painter&, const Placement&, const Box&, float) override {}
  uint64_t Look() const override { return Graphic::Look(text); }
  Vec2 PreferredSize(float) const override { return {letter * text.size(), 20}; }
  Box Caret(size_t byte, const Box& box) const override {
    float x = box.min.x + letter * byte;
    return {{x, box.min.y}, {x, box.max.y}};
  }
  size_t ByteAt(Vec2 point, const Box& box) const override {
    return size_t(std::clamp(std::round((point.x - box.min.x) / letter), 0.0f, float(text.size())));
  }
  SCENE_COMPONENT(PlainLabel, Label)
};
