#include "game/ring_battle/rules/ring_flight.h"

namespace Model {

static constexpr float DEGREE = float(M_PI / 180);

// The path of a shot from the left board into the upper end of a ring. All lengths are measured from the shooter.
struct ShotPath {
  explicit ShotPath(const RingShape& ring) : radius(ring.radius), aim(ring.ballEntryAngle) {
    const float room = ring.first * DEGREE * radius;  // from the back of the ring to its ends
    bend = radius - 2 * UniversalX * std::sin(aim * DEGREE);
    turn = 90 + std::asin(radius / UniversalX) / DEGREE;
    firstLineEnd = 2 * UniversalX * std::cos(aim * DEGREE);
    ringEnd = firstLineEnd + radius * (90 + aim + turn) * DEGREE;
    returnLineEnd = ringEnd + 2 * std::sqrt(UniversalX * UniversalX - radius * radius);
    ownRingEnd = returnLineEnd + 2 * radius * turn * DEGREE;
    lastSlot = LengthToAngle(0, false) + room;
    ownLastSlot = LengthToAngle(0, true) + room;
    firstSlot = LengthToAngle(0, false) - room;
  }
  float LengthToAngle(float angle, bool ownRing) const {
    return ownRing ? returnLineEnd + radius * (turn - angle) * DEGREE
                   : firstLineEnd + radius * (90 + aim - angle) * DEGREE;
  }
  ShotPlace At(float s) const;

  float radius, aim;
  float bend;  // how far the first line curves sideways: a straight line would miss the ring
  float turn;  // where the line between the two rings touches each ring, in degrees from its back
  // Path lengths to the end of each straight line, to the end of each ring, and to the first and last slots
  float firstLineEnd, ringEnd, returnLineEnd, ownRingEnd;
  float firstSlot, lastSlot, ownLastSlot;
};

ShotPlace ShotPath::At(float s) const {
  const float c = std::cos(aim * DEGREE), d = std::sin(aim * DEGREE);
  if (s < firstLineEnd) {
    const float u = s / firstLineEnd, aside = bend * u * u * (3 - 2 * u);
    return {{s * c - aside * d - UniversalX, s * d + aside * c}, aim};
  }
  if (s < ringEnd) {
    const float angle = 90 + aim - (s - firstLineEnd) / radius / DEGREE;
    return {{UniversalX + radius * std::cos(angle * DEGREE), radius * std::sin(angle * DEGREE)}, angle - 90};
  }
  if (s < returnLineEnd) {
    const float slope = (turn - 90) * DEGREE, u = s - (ringEnd + returnLineEnd) / 2;
    return {{-u * std::cos(slope), u * std::sin(slope)}, 270 - turn};
  }
  if (s > ownRingEnd) {  // crosses the middle a second time
    const ShotPlace mirrored = At(s - ownRingEnd + ringEnd);
    return {{-mirrored.at.x, mirrored.at.y}, 180 - mirrored.heading};
  }
  const float angle = turn - (s - returnLineEnd) / radius / DEGREE;
  return {{-UniversalX - radius * std::cos(angle * DEGREE), radius * std::sin(angle * DEGREE)}, 270 - angle};
}

static const ShotPath& PathOf(int ring) {
  static const std::array<ShotPath, 3> PATHS = {ShotPath(RING_SHAPES[0]), ShotPath(RING_SHAPES[1]),
                                                ShotPath(RING_SHAPES[2])};
  return PATHS[ring];
}

ShotPlace PlaceOnPath(int lane, int x, float seconds) {
  const float s = SHOT_SPEED * std::max(seconds, 0.0f), side = -x;
  const auto [ring, direction] = EndOfLane(lane);
  if (ring < 0) return {{side * (s - UniversalX), 0}, x < 0 ? 0.0f : 180.0f};
  const ShotPlace place = PathOf(ring).At(s);
  const float heading = (x < 0 ? place.heading : 180 - place.heading) * direction;
  return {{side * place.at.x, direction * place.at.y}, std::fmod(heading + 720, 360.0f)};
}

float PathLengthTo(PathMark mark, int ring) {
  const ShotPath& path = PathOf(ring);
  switch (mark) {
    case PathMark::Entry: return path.firstSlot - 1.5f;
    case PathMark::Exit: return path.lastSlot + 1;
    case PathMark::Burst: return path.lastSlot + 1.8f;
    case PathMark::Crossing: return path.lastSlot + 2;
    case PathMark::OwnBurst: return path.ownLastSlot + 1.8f;
  }
  return 0;
}

float PathLengthToAngle(float angle, int ring, bool ownRing) { return PathOf(ring).LengthToAngle(angle, ownRing); }

}  // namespace Model
