#include "game/ring_battle/rules/ring_side.h"

#include <algorithm>

namespace Model {

BubbleTypes RingSide::FirstOf(int lane) const {
  const LaneEnd end = EndOfLane(lane);
  if (end.ring < 0) return BubbleTypes::NA;
  const auto bubbles = Ring(end.ring);
  for (int slot = end.First(), left = int(bubbles.size()); left > 0; slot += end.direction, --left) {
    if (const RingBubble& bubble = bubbles[slot]) return bubble.kind;
  }
  return BubbleTypes::NA;
}

int RingSide::LaneThatPops(BubbleTypes shot) const {
  for (int lane = 1; lane < LANES; ++lane) {
    const BubbleTypes first = FirstOf(lane);
    if (first != BubbleTypes::NA && (first == shot || shot == BubbleTypes::Rainbow)) return lane;
  }
  return 0;
}

BubbleTypeSet RingSide::EndColours() const {
  BubbleTypeSet colours;
  auto coloured = [](const RingBubble& bubble) { return IsRegularColour(bubble.kind); };
  for (int ring = 0; ring < 3; ++ring) {
    const auto bubbles = Ring(ring);
    const auto upper = std::ranges::find_if(bubbles, coloured);
    if (upper == bubbles.end()) continue;
    colours.Add(upper->kind);
    colours.Add(std::find_if(bubbles.rbegin(), bubbles.rend(), coloured)->kind);
  }
  return colours;
}

int RingSide::BubbleCount() const {
  return int(std::ranges::count_if(slots, [](const RingBubble& bubble) { return bool(bubble); }));
}

int RingSide::StunCount() const {
  static constexpr float COUNT = 0.95f;  // seconds for which each number of the countdown is shown
  return std::min(10, int(std::ceil(stunLeft / COUNT)));
}

}  // namespace Model
