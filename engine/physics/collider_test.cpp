#include "engine/physics/collider.h"

#include "engine/core/testing.h"

static Collider* Make(Vec2 place, Vec2 size, bool round, float angle = 0) {
  auto node = new Node("body");
  node->position = place;
  node->angle = angle;
  auto made = node->Add<Collider>();
  made->size = size;
  made->round = round;
  return made;
}

TEST(Collider, CirclesAndBoxesDetectOverlap) {
  struct {
    bool round;
    Vec2 place;
    float angle;
    bool touches;
  } cases[] = {
      {true, {0.9f, 0}, 0, true},      {true, {0.8f, 0.8f}, 0, false},   // circles
      {false, {0.8f, 0.8f}, 0, true},  {false, {0.9f, 0.9f}, 0, false},  // a box's corner
      {false, {1.15f, 0}, 45, true},   {false, {1.15f, 0}, 0, false},    // a turned box reaches further
      {false, {0.1f, 0.1f}, 30, true},                                   // the circle's middle is in the box
  };
  for (auto [round, place, angle, touches] : cases) {
    auto circle = Make({}, {1, 1}, true), other = Make(place, {1, 1}, round, angle);
    EXPECT_EQ(circle->Touches(*other), touches) << place.x << " " << place.y << " " << angle;
    EXPECT_EQ(other->Touches(*circle), touches);
  }
  EXPECT_FALSE(Make({}, {1, 1}, false)->Touches(*Make({1.1f, 1.1f}, {1, 1}, false, 45)));
}

TEST(Collider, BothCollidersReportEachContactOnce) {
  auto ball = Make({-3, 0}, {1, 1}, true), wall = Make({}, {1, 4}, false);
  std::string contacts;
  ball->touchBegan.Add(ball, [&](Collider* other) { contacts += other == wall ? "m" : "?"; });
  ball->touchEnded.Add(ball, [&](Collider*) { contacts += "p"; });
  wall->touchBegan.Add(wall, [&](Collider*) { contacts += "M"; });
  for (float x : {-2.0f, -0.9f, 0.0f, 0.9f, 2.0f}) {
    ball->node->position.x = x;
    RunFrames(1);
  }
  EXPECT_EQ(contacts, "mMp");
  ball->node->position.x = 0;
  RunFrames(1);
  wall->node->SetActive(false);
  EXPECT_EQ(contacts, "mMpmMp");
}
