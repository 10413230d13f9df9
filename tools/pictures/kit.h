// Buttons, panels and other parts of the interface. They can be drawn in any size; as pictures they are nine-slices.
// Boxes start at the origin. Their size includes outline and shadow.
#pragma once
#include "tools/drawing/drawing.h"

struct ButtonColours {
  const char* name;
  Tone light, main, lip;
};
// Yellow is for the main button of a screen. In dialogs, green confirms and coral refuses. Off is for disabled buttons.
inline constexpr ButtonColours buttonColours[] = {
    {"Yellow", "#fff08a", "#ffb91f", "#d9661a"}, {"Green", "#b4f77a", "#3fc95a", "#12855a"},
    {"Coral", "#ffa48a", "#f4515f", "#ad1a4e"},  {"Aqua", "#9ff2ff", "#2fb0ea", "#1660b4"},
    {"Violet", "#d6b4ff", "#8b5cf0", "#4a2aa8"}, {"Off", "#dde5f4", "#aab8d6", "#71809f"},
};
const ButtonColours& ButtonColour(std::string_view name);

Drawing Button(double width, double height, std::string_view colour);
Drawing PressedButton(double width, double height, std::string_view colour);
Drawing RoundButton(std::string_view colour, bool pressed = false);  // 80 wide, with the middle at the origin
Drawing Panel(double width, double height, bool dark = false);
Drawing Card(double width, double height, Tone tone);   // a row or a cell on a panel
Drawing Ribbon(double width, std::string_view colour);  // 72 high, for titles
Drawing Pill(double width, double height, const Paint& fill);
Drawing RankShield(Tone tone);             // 60 x 70, with the middle at the origin; the game writes the rank on it
Drawing RankMedal(std::string_view kind);  // `kind` is XS, Kraken, Angel or God; other names give a plain medal
