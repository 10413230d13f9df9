// The bubbles. Besides its colour, each kind has its own sign, so that colour-blind players can tell them apart.
#pragma once
#include "tools/drawing/drawing.h"

struct BubbleColour {
  const char* name;
  Tone main, deep;
};
inline constexpr BubbleColour bubbleColours[] = {
    {"Red", "#f5324f", "#a90f3f"},    {"Blue", "#2a86ff", "#1c3cc0"},   {"Yellow", "#ffcb1f", "#e8830c"},
    {"Purple", "#a04bf0", "#5b1db8"}, {"Orange", "#ff8a1e", "#d8430f"}, {"Green", "#2fc24d", "#0d8452"},
};

// `kind` is a name from the battle's rules: Red ... Green, Rainbow, Stunner, CannonBall, Eraser, Ink, SPD_Full,
// SPD_FirstHit, SPD_SecondHit, Virus, RainbowTransformer. Bubbles are 65 wide, with the middle at the origin.
Drawing Bubble(std::string_view kind);
Drawing BubbleWith(const BubbleColour& colour, const Drawing& sign);
std::vector<std::string> BubbleKinds();
