#include "engine/ui/image.h"

#include <array>

#include "engine/graphics/painter.h"

void Image::TakePictureSize() {
  if (auto shown = Shown(); shown && node->rect) {
    Vec2 own = node->LocalBox().Size();
    node->rect->size += shown->Size() - own;
  }
}

Vec2 Image::PreferredSize(float) const { return picture ? picture->Size() : Vec2(); }

Box Image::PictureBox(const Picture& shown, const Box& box) const {
  Vec2 size = shown.Size(), room = box.Size();
  if (!keepShape || size.x <= 0 || size.y <= 0) return box;
  Vec2 half = size * std::min(room.x / size.x, room.y / size.y) / 2;
  return {box.Middle() - half, box.Middle() + half};
}

void Image::Draw(Painter& painter, const Placement& place, const Box& box, float opacity) {
  auto shown = Shown();
  const Color tint = (color * shade).Faded(opacity);
  if (!shown || fill <= 0 || tint.a <= 0) return;
  if (material) painter.Use(material.Get());
  DrawPart(painter, place, PictureBox(*shown, box), *shown, tint, flash);
  if (material) painter.Use(nullptr);
}

void Image::DrawOutline(Painter& painter, const Placement& place, const Box& box, Color edge, float width) {
  auto shown = Shown();
  if (!shown || fill <= 0) return;
  constexpr std::array<Vec2, 8> around{
      {{1, 0}, {0.7f, 0.7f}, {0, 1}, {-0.7f, 0.7f}, {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}}};
  for (Vec2 way : around) {
    Placement moved = place;
    moved.origin = place * (way * width);
    DrawPart(painter, moved, PictureBox(*shown, box), *shown, edge, 1);
  }
}

namespace {
// Where a clock hand, `quarters` quarter turns from the top, meets the edge of the picture.
Vec2 HandEnd(float quarters, bool clockwise) {
  float angle = quarters * float(M_PI / 2), x = std::sin(angle), y = std::cos(angle);
  float reach = 0.5f / std::max(std::abs(x), std::abs(y));
  return {0.5f + (clockwise ? x : -x) * reach, 0.5f + y * reach};
}
}  // namespace

void Image::DrawPart(Painter& painter, const Placement& place, const Box& box, const Picture& shown, Color tint,
                     float flash) const {
  if (fill >= 1) {
    if (shown.HasBorder()) painter.NineSlice(place, box, shown, tint);
    else painter.Quad(place, box, shown, tint, flash);
    return;
  }
  if (fillWay == Fill::Around) {
    for (int quarter = 0; quarter < 4 && quarter < fill * 4; quarter++) {
      float end = std::min(fill * 4, quarter + 1.0f);
      std::vector<Vec2> outline{{0.5f, 0.5f}, HandEnd(float(quarter), clockwise), HandEnd(end, clockwise)};
      if (end - quarter > 0.5f)
        outline.insert(outline.end() - 1, HandEnd(quarter + 0.5f, clockwise));  // a corner of the picture
      painter.Part(place, box, shown, tint, outline, flash);
    }
    return;
  }
  Box seen{{0, 0}, {1, 1}};
  if (fillWay == Fill::FromLeft) seen.max.x = fill;
  if (fillWay == Fill::FromRight) seen.min.x = 1 - fill;
  if (fillWay == Fill::FromBottom) seen.max.y = fill;
  if (fillWay == Fill::FromTop) seen.min.y = 1 - fill;
  if (shown.HasBorder()) {  // a bar gets shorter and keeps its round ends
    Vec2 size = box.Size();
    painter.NineSlice(place, {box.min + seen.min * size, box.min + seen.max * size}, shown, tint);
    return;
  }
  std::array<Vec2, 4> outline{seen.min, Vec2{seen.max.x, seen.min.y}, seen.max, Vec2{seen.min.x, seen.max.y}};
  painter.Part(place, box, shown, tint, outline, flash);
}

bool Image::Covers(Vec2 point, const Box& box) const {
  if (!box.Contains(point)) return false;
  auto shown = Shown();
  if (leastOpacity <= 0 || !shown) return true;
  Box whole = PictureBox(*shown, box);
  Vec2 size = whole.Size(), at = point - whole.min;
  return whole.Contains(point) && shown->OpacityAt({at.x / size.x, at.y / size.y}) >= leastOpacity;
}

SCENE_NAMES(Image, picture, material, keepShape, fill, fillWay, clockwise, flash, leastOpacity, TakePictureSize)
