// Detects peers that give themselves more rare bubbles, such as rainbows, than chance explains.
#pragma once
#include <cmath>

class DrawCheck {
public:
  bool IsPlausible(bool isRare, float chance) {  // call for each new bubble; false: too many were rare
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
