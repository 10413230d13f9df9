#include "engine/text/text.h"

const TextLayout& TextLabel::LayOut(const Box& box) const { return block.LayOut(text, ReadsTags(), *this, box.Size()); }

void TextLabel::Draw(Painter& painter, const Placement& place, const Box& box, float opacity) {
  block.Draw(painter, text, ReadsTags(), *this, box.Size(), {place, box.min, color, opacity});
}

void TextLabel::DrawOutline(Painter& painter, const Placement& place, const Box& box, Color edge, float width) {
  if (!outline) outline = std::make_unique<TextBlock>();
  outline->Draw(painter, text, ReadsTags(), *this, box.Size(), {place, box.min, edge, 1, width});
}

Vec2 TextLabel::PreferredSize(float width) const { return block.Measure(text, ReadsTags(), *this, width); }

Box TextLabel::Caret(size_t byte, const Box& box) const {
  const TextLayout& layout = LayOut(box);
  const std::vector<uint32_t>& bytes = block.Letters().bytes;
  size_t character = size_t(std::lower_bound(bytes.begin(), bytes.end(), byte) - bytes.begin());
  const TextLine& line = layout.lines[layout.LineOf(character)];
  Vec2 at = box.min + layout.CaretAt(character);
  return {{at.x, at.y - line.below}, {at.x, at.y + line.above}};
}

size_t TextLabel::ByteAt(Vec2 point, const Box& box) const {
  size_t character = LayOut(box).CharacterAt(point - box.min);
  return block.Letters().bytes[character];
}

SCENE_NAMES(TextLabel, style, fontSize, leastSize, align, overflow, wrap, bold, lineSpacing, bolder, edge, edgeColor,
            drop, shownLetters)
SCENE_NAMES(Text)
SCENE_NAMES(NameText)
SCENE_NAMES(RichText)
