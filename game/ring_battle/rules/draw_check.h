// Checks whether a peer's random draws are plausible. Honest players stay below the limit.
#pragma once
#include <cmath>

class DrawCheck {
public:
  bool IsPlausible(bool isRare, float chance) {  // false: more rare draws than chance explains
    expected += chance;
    variance += chance * (1 - chance);
    rareDraws += isRare;
    return static_cast<float>(rareDraws) <= expected + MAX_DEVIATIONS * std::sqrt(variance) + 1;
  }

private:
  static constexpr float MAX_DEVIATIONS = 4;
  float expected = 0, variance = 0;
  int rareDraws = 0;
};
