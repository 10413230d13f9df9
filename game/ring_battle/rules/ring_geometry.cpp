#include "game/ring_battle/rules/ring_geometry.h"

#include <algorithm>

namespace Model {

Vec2 PlaceInRing(int x, int ring, float angle) {
  const float radius = RING_SHAPES[ring].radius, turned = angle * float(M_PI / 180);
  return {(UniversalX + radius * std::cos(turned)) * x, radius * std::sin(turned)};
}

static constexpr std::array<AimTarget, LANES> AIMS = {  // by lane
    AimTarget::Trash,           AimTarget::Top_OuterRing,    AimTarget::Top_MiddleRing,
    AimTarget::Top_InnerRing,   AimTarget::Bottom_InnerRing, AimTarget::Bottom_MiddleRing,
    AimTarget::Bottom_OuterRing};

AimTarget AimInto(int lane) { return AIMS[lane]; }

int LaneFor(AimTarget aim) {
  auto found = std::ranges::find(AIMS, aim);
  return found == AIMS.end() ? 0 : int(found - AIMS.begin());
}

}  // namespace Model
