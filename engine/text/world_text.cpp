#include "engine/text/world_text.h"

void WorldText::Draw(Painter& painter) {
  constexpr float unit = 1 / 72.f;
  Placement place = node->World() * Placement{{unit, 0}, {0, unit}, {}};
  block.Draw(painter, text, true, *this, box, {place, box / -2, color});
}

SCENE_NAMES(WorldText, text, color, box, style, fontSize, leastSize, align, overflow, wrap, bold, lineSpacing, bolder,
            edge, edgeColor, drop, shownLetters)
