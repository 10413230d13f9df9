#include "game/ring_battle/rules/global_info.h"

#include <algorithm>

#include "game/ring_battle/rules/ring_geometry.h"

namespace Model {

GlobalInfo GlobalInfo::Of(int screenHeight, float sensitivity) {
  const float unit = screenHeight * (1 + sensitivity);
  return {unit * 0.04f, unit * 0.08f, unit * 0.12f};
}

int GlobalInfo::LaneOf(float drag) const {
  if (drag < -outerAimDifference) return 1;
  if (drag < -middleAimDifference) return 2;
  if (drag < -innerAimDifference) return 3;
  if (drag > outerAimDifference) return 6;
  if (drag > middleAimDifference) return 5;
  if (drag > innerAimDifference) return 4;
  return 0;
}

float GlobalInfo::BallEntryIdToAimLineMoveDifferentY(int entry) const {
  switch (std::clamp(entry, 0, LANES - 1)) {
    case 1: return -1 - outerAimDifference;
    case 2: return -(outerAimDifference + middleAimDifference) / 2;
    case 3: return -(middleAimDifference + innerAimDifference) / 2;
    case 4: return (innerAimDifference + middleAimDifference) / 2;
    case 5: return (middleAimDifference + outerAimDifference) / 2;
    case 6: return outerAimDifference + 1;
    default: return 0;
  }
}

}  // namespace Model
