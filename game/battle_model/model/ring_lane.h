// Which ring an aim leads to, and from which end.
#pragma once
#include "game/battle_model/model/aim_target.h"
#include "game/battle_model/model/bubble_types.h"

namespace Model {

struct RingLane {
  int ring;      // 0 outer, 1 middle, 2 inner
  bool fromTop;  // the shot enters at index 0; otherwise at the last index
};

constexpr RingLane LaneOf(AimTarget aim) {
  switch (aim) {
    case AimTarget::Top_OuterRing: return {0, true};
    case AimTarget::Top_MiddleRing: return {1, true};
    case AimTarget::Top_InnerRing: return {2, true};
    case AimTarget::Bottom_InnerRing: return {2, false};
    case AimTarget::Bottom_MiddleRing: return {1, false};
    default: return {0, false};
  }
}
constexpr bool IsRingAim(AimTarget aim) {
  return aim >= AimTarget::Top_OuterRing && aim <= AimTarget::Bottom_OuterRing && aim != AimTarget::Trash;
}
constexpr bool IsValidAim(BubbleTypes bubble, AimTarget aim) {  // a Stunner finds the opponent wherever it is aimed
  return bubble == BubbleTypes::Stunner || IsRingAim(aim) || aim == AimTarget::Trash;
}

}  // namespace Model
