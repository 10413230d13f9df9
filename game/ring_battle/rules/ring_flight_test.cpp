#include "game/ring_battle/rules/ring_flight.h"

#include <gtest/gtest.h>

using namespace Model;

TEST(RingFlight, ShotsFollowAFigureOfEight) {
  struct Point {
    float seconds;
    int lane;
    float x, y, heading;
  };
  constexpr Point POINTS[] = {
      {0.5f, 1, 2.04f, 3.10f, 25},   {0.5f, 2, 2.36f, 2.30f, 18},   {0.5f, 3, 2.59f, 1.49f, 11},
      {1.0f, 1, 8.05f, 1.36f, 291},  {1.0f, 2, 7.24f, -0.56f, 259}, {1.0f, 3, 4.91f, -1.77f, 194},
      {2.0f, 1, -0.37f, 0.62f, 121}, {2.0f, 2, -4.16f, 2.82f, 174}, {2.0f, 3, -5.79f, -1.26f, 313},
  };
  for (const Point& p : POINTS) {
    const ShotPlace upper = PlaceOnPath(p.lane, -1, p.seconds), lower = PlaceOnPath(7 - p.lane, 1, p.seconds);
    EXPECT_NEAR(upper.at.x, p.x, 0.02);
    EXPECT_NEAR(upper.at.y, p.y, 0.02);
    EXPECT_NEAR(upper.heading, p.heading, 1);
    EXPECT_NEAR(lower.at.x, -p.x, 0.02);
    EXPECT_NEAR(lower.at.y, -p.y, 0.02);
    EXPECT_NEAR(std::remainder(lower.heading - p.heading - 180, 360), 0, 1);
  }
}
