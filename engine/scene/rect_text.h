// Rectangles as authors write them: `rect="top 0 40 600 80"`.
#pragma once
#include <optional>
#include <string>

#include "engine/core/node.h"

// Reads "WHERE X Y WIDTH HEIGHT". WHERE is an edge, a corner ("top left") or "middle" of the parent. X and Y are the
// distances from the named edges. Where no left or right edge is named, X shifts the rectangle to the right from the
// parent's middle; where no upper or lower edge is named, Y shifts it up from there. So "top 0 40 600 80" is centred
// horizontally, 40 below the parent's upper edge.
//
// Also reads "stretch", which fills the parent. Numbers after it are margins: one for all sides; two for left and
// right, then below and above; or four for left, below, right and above. Returns nothing for any other text.
std::optional<RectPlace> ParseRect(const std::string& text, Vec2 pivot);
