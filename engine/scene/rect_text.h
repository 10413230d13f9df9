// Rectangles as authors write them: `rect="top 0 40 600 80"`.
#pragma once
#include <optional>
#include <string>

#include "engine/core/node.h"

// WHERE X Y WIDTH HEIGHT. WHERE is an edge, a corner ("top left") or "middle" of the parent. X and Y say how far
// inwards from there the rectangle begins. Where there is no edge to count from, they shift it right and up from the
// parent's middle: both for "middle", X for "top", Y for "left". "stretch" fills the parent; "stretch 10" leaves 10 on
// all sides, "stretch 10 20" 10 left and right and 20 below and above, "stretch 1 2 3 4" 1 left, 2 below, 3 right and 4
// above. Empty for any other text.
std::optional<RectPlace> ParseRect(const std::string& text, Vec2 pivot);
