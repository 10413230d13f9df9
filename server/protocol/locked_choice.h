// Once both players have locked, their fighters and the length stand until both begin to choose anew. The server and
// both games hear the same words and judge alike, so that nobody is taken for another fighter than he plays.
#pragma once
#include <array>

class LockedChoice {
public:
  bool Hear(bool side, bool locks) {  // false: what this word names doesn't count
    locked[side] = locks;
    if (stands && (locked[0] || locked[1])) return false;
    stands = locked[0] && locked[1];
    return true;
  }

private:
  std::array<bool, 2> locked{};
  bool stands = false;
};
