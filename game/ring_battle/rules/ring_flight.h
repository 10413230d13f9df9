// The way of a shot: an eight. Straight to the other board, round its ring, over the middle of the screen, round the
// ring of whoever shot it. One speed all along, so place and heading follow from the time since it left.
#pragma once
#include "game/ring_battle/rules/ring_geometry.h"

namespace Model {

inline constexpr float SHOT_SPEED = 14.4f;  // units a second
inline constexpr float SHOT_TOUCH = 0.83f;  // so near to a resting bubble it touches: 0.38 and 0.45, their radii

struct ShotPlace {
  Vec2 at;
  float heading;  // degrees: 0 right, 90 up
};
// Of a shot into this lane from the board at x (-1 left, 1 right), so many seconds after it left. Also for the trail
// (the last 0.2 s) and for the dots that show where an aim leads.
ShotPlace PlaceOnWay(int lane, int x, float seconds);

// What a shot passes, in this order.
enum class WayMark {
  Entry,     // before the first slot of the other ring
  Exit,      // behind its last slot: special bubbles lose their trail
  Burst,     // what doesn't come back bursts here
  Crossing,  // on the way to the own side
  OwnBurst,  // behind the own ring: whatever still flies bursts
};
inline constexpr int WAY_MARKS = 5;
float LengthTo(WayMark mark, int ring);                    // units from the shooter
float LengthToAngle(float angle, int ring, bool ownRing);  // of a place on a ring, for a shot into the upper end

}  // namespace Model
