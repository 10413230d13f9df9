// A ring of things of which three are in sight: left, middle, right. Any others wait behind them.
#pragma once
#include <algorithm>

#include "engine/core/object.h"

// The place that a number means in a ring of so many, also before the first and after the last.
inline int InRing(int place, int count) { return (place % count + count) % count; }

// Turns it by one. 1: what stands at the right comes to the middle; -1: what stands at the left.
// Returns the one that comes into sight.
template <class T> T* TurnRing(std::vector<Ref<T>>& ring, int direction) {
  auto first = ring.begin(), last = ring.end();
  std::rotate(first, direction > 0 ? first + 1 : last - 1, last);
  return ring[direction > 0 ? 2 : 0].Get();
}
