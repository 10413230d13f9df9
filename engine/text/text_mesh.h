// Turns a text's layout into what the painter draws: letters over their ink edge, over the same edge a little lower.
#pragma once
#include "engine/graphics/painter.h"
#include "engine/text/lettering.h"
#include "engine/text/text_layout.h"

struct TextPaint {
  TextStyle style;  // colours, edge and drop; its font and size are the layout's business
  Color tint;       // of the letters; its opacity holds for the edge too
  float opacity = 1;
  bool outlineOnly = false;  // in the tint, without the letters themselves
  uint32_t shown = ~0u;      // letters to show, for texts that are typed out
};

// `corner` is the lower left corner of the layout's box, seen from `place`. Adds to `vertices`, four for each quad:
// lower left, lower right, upper right, upper left.
void AddTextMesh(std::vector<Vertex>& vertices, const TextLayout& layout, const StyledText& text,
                 const TextPaint& paint, const Placement& place, Vec2 corner, float pixelsPerUnit);

class LetterSheet;
LetterSheet& TheLetterSheet();
