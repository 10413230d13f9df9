// For tests of the interface: a canvas without a window, and functions that add objects to it, touch them and type.
#pragma once
#include "engine/core/testing.h"
#include "engine/graphics/painter.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/test_doubles.h"
#include "engine/ui/touch.h"

class CanvasTest : public testing::Test {
protected:
  CanvasTest() : canvas((new Node("Canvas"))->Add<Canvas>()) {}

  // `place` is the node's middle, counted from its parent's middle.
  Node* Put(const std::string& name, Vec2 place, Vec2 size, Node* parent = nullptr) {
    auto node = new Node(name, parent ? parent : canvas->node, false);
    node->rect = std::make_unique<RectPlace>(RectPlace{.position = place, .size = size});
    node->SetActive(true);
    return node;
  }
  template <class T>
  T* Put(const std::string& name, Vec2 place, Vec2 size, Node* parent = nullptr) {
    Node* node = Put(name, place, size, parent);
    if constexpr (!std::is_base_of_v<Graphic, T>) node->Add<Image>();
    return node->Add<T>();
  }

  static Vec2 MiddleOf(const Component* thing) { return ScreenBox(thing->node).Middle(); }

  static Box Rounded(const Box& box) {  // to whole units, so that rounding errors in places don't matter
    return {{std::round(box.min.x), std::round(box.min.y)}, {std::round(box.max.x), std::round(box.max.y)}};
  }

  void Down(Vec2 pixels, int finger = 0) { input->Down(finger, pixels), RunFrames(1); }
  void Move(Vec2 pixels, int finger = 0) { input->Move(finger, pixels), RunFrames(1); }
  void Up(int finger = 0) { input->Up(finger), RunFrames(1); }
  void Tap(Vec2 pixels) { Down(pixels), Up(); }
  void Tap(const Component* thing) { Tap(MiddleOf(thing)); }
  void Drag(Vec2 from, Vec2 to, int frames = 10) {
    Down(from);
    for (int i = 1; i <= frames; i++) Move(Lerp(from, to, float(i) / frames));
    Up();
  }
  void Press(Key key, bool command = false, bool shift = false) {
    input->Stroke({.key = key, .shift = shift, .command = command});
    input->Stroke({.key = key, .down = false});
    RunFrames(1);
  }
  void Write(const std::string& text) { input->Write(text), RunFrames(1); }

  Canvas* canvas;
};
