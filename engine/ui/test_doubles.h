// For tests and benchmarks: a painter that only records its calls, and a label whose letters all have the same width.
#pragma once
#include "engine/graphics/painter.h"
#include "engine/ui/label.h"

class PlainPainter : public Painter {
public:
  void Quad(const Placement& place, const Box&, const Picture&, Color, float) override { quads++; }
  void NineSlice(const Placement& place, const Box&, const Picture&, Color) override { quads++; }
  void Mesh(const Texture&, std::span<const Vertex>, std::span<const uint16_t>) override { quads++; }
  void Use(const Material*) override {}
  void PushClip(const Placement&, const Box&) override { notes += "clip( "; }
  void BeginMask() override { notes += "mask: "; }
  void EndMask() override { notes += "( "; }
  void PopClip() override { notes += ") "; }
  Box Visible() const override { return {{-640, -360}, {640, 360}}; }
  float PixelsPerUnit() const override { return 1; }

  int quads = 0;
  std::string notes;
};

class PlainLabel : public Label {
public:
  static constexpr float letter = 10;
  void Draw(Painter& painter, const Placement&, const Box&, float opacity) override {
    if (auto plain = dynamic_cast<PlainPainter*>(&painter)) plain->notes += text + (opacity < 1 ? "~ " : " ");
  }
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
