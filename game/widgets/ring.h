// A ring of items. The first three are visible: left, middle, right. All others are hidden behind them.
#pragma once
#include <algorithm>

#include "engine/core/object.h"

// Wraps an index, which may be negative, into the range from 0 to `count` - 1.
inline int WrapIndex(int place, int count) { return (place % count + count) % count; }

// Turns the ring by one item: `direction` 1 moves the right item to the middle, -1 the left item. Returns the item that
// becomes visible.
template <class T> T* TurnRing(std::vector<Ref<T>>& ring, int direction) {
  auto first = ring.begin(), last = ring.end();
  std::rotate(first, direction > 0 ? first + 1 : last - 1, last);
  return ring[direction > 0 ? 2 : 0].Get();
}
