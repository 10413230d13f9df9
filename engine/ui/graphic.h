// What an interface object shows: the base of pictures and texts. It stands in a canvas, in its node's rectangle.
// The canvas keeps what was drawn and asks again only for what says that it looks different.
#pragma once
#include <limits>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

class Painter;

class Graphic : public Component {
public:
  Color color;
  bool touchable = true;  // takes touches, however transparent

  // `place` is its node's in the world, `box` its rectangle around the pivot, `opacity` what the groups above it leave.
  virtual void Draw(Painter& painter, const Placement& place, const Box& box, float opacity) = 0;

  // Its silhouette in one colour, `width` wider on each side: what an Outline puts behind it.
  virtual void DrawOutline(Painter& painter, const Placement& place, const Box& box, Color color, float width) {}

  // Some number that is another one as soon as Draw would draw something else in the same place. Asked every frame, so
  // it is made from the plain fields in a few nanoseconds: `return Look(color, picture.Get(), fill);`
  virtual uint64_t Look() const = 0;

  virtual bool Covers(Vec2 point, const Box& box) const { return box.Contains(point); }  // does a touch there hit it?

  // How large it wants to be, for layouts: texts break their lines at `width`.
  virtual Vec2 PreferredSize(float width = std::numeric_limits<float>::infinity()) const { return {}; }

protected:
  template <class... Fields>
  static uint64_t Look(const Fields&... fields) {
    uint64_t sum = 0x9e3779b97f4a7c15;
    (Mix(sum, fields), ...);
    return sum;
  }

private:
  template <class T>
  static void Mix(uint64_t& sum, const T& field) {
    if constexpr (requires { field.data(), field.size(); }) {
      sum = (sum ^ std::hash<std::string_view>()({field.data(), field.size()})) * 0xff51afd7ed558ccd;
    } else {  // a word at a time
      static_assert(std::is_trivially_copyable_v<T>);
      uint64_t words[(sizeof(T) + 7) / 8] = {};
      std::memcpy(words, &field, sizeof(T));
      for (uint64_t word : words) sum = (sum ^ word) * 0xff51afd7ed558ccd, sum ^= sum >> 32;
    }
  }

  SCENE_COMPONENT(Graphic, Component)
};
