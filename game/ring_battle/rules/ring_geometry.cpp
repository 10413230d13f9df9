#include "game/ring_battle/rules/ring_geometry.h"

namespace Model {

Vec2 PlaceInRing(int x, int ring, float angle) {
  const float radius = RING_SHAPES[ring].radius, turned = angle * float(M_PI / 180);
  return {(UniversalX + radius * std::cos(turned)) * x, radius * std::sin(turned)};
}

}  // namespace Model
