#include "tools/characters/wardrobe.h"

Paint BallGradient(const std::vector<Tone>& tones) {
  Stops stops;
  for (Tone tone : tones) stops.push_back({double(stops.size()) / double(tones.size() - 1), tone});
  return BoxRadial(0.36, 0.3, 0.8, stops);
}

Drawing Petals(int count, double radius, double size, const Paint& fill, double edge) {
  return Each(count, [&](int i) {
    Vec2 at = PointOnCircle(0, 0, radius, 90 + 360. * i / count);
    return Circle(at.x, at.y, size, fill, edge > 0 ? Paint(ink) : Paint("none"), edge);
  });
}
