// Checks whether a peer's random draws are plausible. Honest players stay below the limit.
#pragma once
#include <cmath>

class DrawCheck {
public:
  bool IsPlausible(bool lucky, float chance) {  // false: more luck than chance allows
    expected += chance;
    spread += chance * (1 - chance);
    had += lucky;
    return static_cast<float>(had) <= expected + MOST * std::sqrt(spread) + 1;
  }

private:
  static constexpr float MOST = 4;  // standard deviations
  float expected = 0, spread = 0;
  int had = 0;
};
