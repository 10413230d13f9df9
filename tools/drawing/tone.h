// Colours, functions to mix them, and the colours that all drawings share.
#pragma once
#include <cmath>
#include <string>

struct Tone {
  double r = 0, g = 0, b = 0;  // 0 to 255

  constexpr Tone(double r, double g, double b) : r(r), g(g), b(b) {}
  constexpr Tone(const char* hex) {  // "#ff8a5c" or "#fff"
    bool brief = hex[4] == 0;
    auto digit = [&](int i) { return hex[i] <= '9' ? hex[i] - '0' : (hex[i] | 32) - 'a' + 10; };
    auto part = [&](int i) { return brief ? digit(1 + i) * 17 : digit(1 + 2 * i) * 16 + digit(2 + 2 * i); };
    r = part(0), g = part(1), b = part(2);
  }
  std::string Hex() const;
};

constexpr Tone Mix(Tone a, Tone b, double t) {
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t};
}
// Darkens warm colours towards red and cool ones towards blue, so that shadows are never grey.
constexpr Tone Shade(Tone c, double t = 0.38) { return Mix(c, c.r > c.b + 18 ? "#8c1150" : "#23128a", t); }
constexpr Tone Light(Tone c, double t = 0.45) { return Mix(c, "#fff4d2", t); }

inline constexpr Tone ink = "#1d1242";  // the colour of all outlines
inline constexpr Tone white = "#fff";

struct ClanColours {
  Tone light, main, deep, shade;
};
inline constexpr ClanColours squidColours{"#ffd0a8", "#ff8a5c", "#e0354f", "#8f1746"};
inline constexpr ClanColours octopusColours{"#c4ecff", "#5cc4ff", "#2f6bea", "#2a2a96"};
