// The measures of the classic battle: three rings on each side, and seven lanes from one side to the other.
// Units are those of the battle's camera: x to the right, y up, 0 0 in the middle of the screen.
#pragma once
#include <array>

#include "engine/core/geometry.h"

namespace Model {

// From the middle of the screen to the heart of a board: the fighter's place.
inline constexpr float UniversalX = 4.46f;

struct RingShape {
  int slots;  // 0 at the upper end, the middle one at the back, the last at the lower end
  float radius;
  float first, step;     // angle of slot 0 as seen from the heart, and from each to the next: degrees, counting down
  float ballEntryAngle;  // how steeply a shot leaves for this ring

  constexpr int Back() const { return slots / 2; }
  constexpr float Angle(int slot) const { return first - step * slot; }
};
inline constexpr std::array<RingShape, 3> RING_SHAPES = {{
    {17, 3.84f, 112, 14, 25.4f},  // outer
    {13, 2.84f, 114, 19, 18.1f},  // middle
    {9, 1.83f, 116, 29, 11.2f},   // inner
}};
inline constexpr int RING_SLOTS = RING_SHAPES[0].slots + RING_SHAPES[1].slots + RING_SHAPES[2].slots;

// On the board at x * UniversalX: x is -1 on the left and 1 on the right.
Vec2 PlaceInRing(int x, int ring, float angle);

// Lane 0 leads straight to the other fighter; 1, 2, 3 to the upper ends of the outer, middle and inner ring, and
// 4, 5, 6 to the lower ends of the inner, middle and outer one.
inline constexpr int LANES = 7;

struct LaneEnd {
  int ring;  // -1 for the straight lane
  int way;   // 1: enters at slot 0 and goes up the slots; -1: from the last one down

  constexpr int First() const { return way > 0 ? 0 : RING_SHAPES[ring].slots - 1; }
};
constexpr LaneEnd EndOfLane(int lane) {
  constexpr std::array<LaneEnd, LANES> ENDS = {{{-1, 0}, {0, 1}, {1, 1}, {2, 1}, {2, -1}, {1, -1}, {0, -1}}};
  return ENDS[lane];
}

}  // namespace Model
