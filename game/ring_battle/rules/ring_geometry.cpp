#include "game/ring_battle/rules/ring_geometry.h"

#include <algorithm>

namespace Model {

Vec2 PlaceInRing(int x, int ring, float angle) {
  const float radius = RING_SHAPES[ring].radius, turned = angle * float(M_PI / 180);
  return {(RING_HEART + radius * std::cos(turned)) * x, radius * std::sin(turned)};
}

AimBands AimBands::Of(int screenHeight, float sensitivity) {
  const float unit = screenHeight * (1 + sensitivity);
  return {unit * 0.04f, unit * 0.08f, unit * 0.12f};
}

int AimBands::LaneOf(float drag) const {
  if (drag < -outer) return 1;
  if (drag < -middle) return 2;
  if (drag < -inner) return 3;
  if (drag > outer) return 6;
  if (drag > middle) return 5;
  if (drag > inner) return 4;
  return 0;
}

float AimBands::DragOf(int lane) const {
  switch (std::clamp(lane, 0, LANES - 1)) {
    case 1: return -1 - outer;
    case 2: return -(outer + middle) / 2;
    case 3: return -(middle + inner) / 2;
    case 4: return (inner + middle) / 2;
    case 5: return (middle + outer) / 2;
    case 6: return outer + 1;
    default: return 0;
  }
}

}  // namespace Model
