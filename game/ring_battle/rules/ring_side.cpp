#include "game/ring_battle/rules/ring_side.h"

#include <algorithm>

namespace Model {

int RingSide::BubbleCount() const {
  return static_cast<int>(std::ranges::count_if(slots, [](const RingBubble& bubble) { return bool(bubble); }));
}

int RingSide::StunCount() const {
  static constexpr float COUNT = 0.95f;  // seconds that each number stays
  return std::min(10, static_cast<int>(std::ceil(stunLeft / COUNT)));
}

}  // namespace Model
