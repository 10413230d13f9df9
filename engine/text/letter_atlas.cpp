#include "engine/text/letter_atlas.h"

#include <cstring>

namespace {
constexpr int firstHeight = 512;
constexpr int gap = 1;  // so that no letter bleeds into the next one
}  // namespace

const LetterAtlas::Letter& LetterAtlas::Find(const Font& font, uint32_t glyph) {
  auto [entry, isNew] = letters.try_emplace({&font, glyph});
  if (!isNew) return entry->second;

  DistanceField field = font.Draw(glyph);
  if (!field.width) return entry->second;
  int x = 0, y = 0;
  if (!Place(field, x, y)) {  // full: clear it, and add the letters in use again when they are next drawn
    letters.clear(), shelves.clear();
    std::fill(pixels.begin(), pixels.end(), 0);
    ++arrangement;
    entry = letters.try_emplace({&font, glyph}).first;
    if (!Place(field, x, y)) return entry->second;  // larger than the whole atlas: not shown
  }
  for (int row = 0; row < field.height; ++row)
    std::memcpy(&pixels[size_t(y + row) * width + x], &field.pixels[size_t(row) * field.width], size_t(field.width));
  changedFrom = std::min(changedFrom, y), changedTo = std::max(changedTo, y + field.height);
  Vec2 size{float(field.width), float(field.height)};
  entry->second = {{field.origin, field.origin + size / DistanceField::PixelsPerSize}, x, y};
  return entry->second;
}

bool LetterAtlas::Place(const DistanceField& field, int& x, int& y) {
  int wide = field.width + gap, high = field.height + gap;
  if (wide > width) return false;
  for (Shelf& shelf : shelves) {
    if (shelf.height < high || shelf.height > high + 8 || shelf.used + wide > width) continue;
    x = shelf.used, y = shelf.y;
    shelf.used += wide;
    return true;
  }
  int top = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
  int shelfHeight = (high + 3) / 4 * 4;
  if (top + shelfHeight > mostHeight) return false;
  if (top + shelfHeight > height) {
    while (top + shelfHeight > height) height = height ? height * 2 : firstHeight;
    pixels.resize(size_t(width) * height);
    ++arrangement;
  }
  shelves.push_back({top, shelfHeight, wide});
  x = 0, y = top;
  return true;
}

LetterAtlas::Rows LetterAtlas::TakeChanges() {
  Rows rows{changedFrom, changedTo, pixels.data() + size_t(changedFrom) * width};
  changedFrom = mostHeight, changedTo = 0;
  return rows.from < rows.to ? rows : Rows();
}
