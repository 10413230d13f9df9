#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/frame.h"
#include "engine/motion/moves.h"

using testing::ElementsAre;

class Motion : public testing::Test {
protected:
  void SetUp() override {
    ResetAll();
    node = new Node("box");
  }
  static void Frames(int count, float length) {
    while (count--) Frame(length);
  }
  std::function<void()> Record(std::string word) {
    return [this, word] { recorded.push_back(word); };
  }

  Node* node = nullptr;
  std::vector<std::string> recorded;
};

TEST_F(Motion, EasingsStartAtZeroAndEndAtOne) {
  for (auto& [name, value] : NamesOf(Ease()).all) {
    if (Ease(value) == Ease::Flash) continue;
    EXPECT_EQ(Eased(Ease(value), 0), 0) << name;
    EXPECT_EQ(Eased(Ease(value), 1), 1) << name;
    EXPECT_NEAR(Eased(Ease(value), 0.999f), 1, 0.05) << name;  // no jump at the end
    EXPECT_NEAR(Eased(Ease(value), 0.001f), 0, 0.05) << name;
  }
  EXPECT_GT(Eased(Ease::OutBack, 0.6f), 1.05f);
  EXPECT_LT(Eased(Ease::InBack, 0.4f), -0.05f);
}

TEST_F(Motion, TweenReadsItsStartValueAfterItsDelay) {
  Move(node, {10, 0}, 0.1f).Ease(Ease::Linear).Delay(0.1f);
  node->position = {4, 0};
  Frames(2, 0.05f);
  EXPECT_EQ(node->position.x, 4);
  node->position = {0, 0};  // while the tween is still delayed
  Frame(0.05f);
  EXPECT_NEAR(node->position.x, 0, 1e-4);
  Frame(0.05f);
  EXPECT_NEAR(node->position.x, 5, 1e-3);

  Move(node, {7, 7}, 0);
  Frame(0.02f);
  EXPECT_EQ(node->position, (Vec2{7, 7}));
}

TEST_F(Motion, TweenCreatedLateInAFrameAppliesBeforeDrawing) {
  FrameHook late(FramePlace::Particles, [&] { Move(node, {7, 7}, 0); });
  FrameHook draw(FramePlace::Drawing, [&] { EXPECT_EQ(node->position, (Vec2{7, 7})); });
  Frame(0.02f);
}

TEST_F(Motion, TweensWithFromOrBackwardsJumpToTheirStartValueAtOnce) {
  node->position = {1, 0};
  Move(node, {5, 0}, 0.1f).From(Vec2{3, 0});
  EXPECT_EQ(node->position.x, 3);
  Frames(5, 0.05f);
  EXPECT_EQ(node->position.x, 5);
  Move(node, {200, 0}, 0.1f).Backwards();
  EXPECT_EQ(node->position.x, 200);
  Frames(5, 0.05f);
  EXPECT_EQ(node->position.x, 5);
}

TEST_F(Motion, LoopKindsRestartReverseOrContinue) {
  struct Case {
    Loop loop;
    float afterOneAndAHalf, atTheEnd;
  };
  for (auto [loop, middle, end] :
       {Case{Loop::Restart, 5, 10}, {Loop::BackAndForth, 5, 0}, {Loop::Incremental, 15, 20}}) {
    node->position = {};
    auto move = Move(node, {10, 0}, 1).Ease(Ease::Linear).Loops(2, loop);
    Frame(0.25f);
    Frames(6, 0.25f);
    EXPECT_NEAR(node->position.x, middle, 1e-3) << NameOf(loop);
    Frames(3, 0.25f);
    EXPECT_NEAR(node->position.x, end, 1e-3) << NameOf(loop);
    EXPECT_FALSE(move.Playing());
  }
}

TEST_F(Motion, LaterOfTwoTweensOnOnePropertyWins) {
  Move(node, {10, 0}, 0.2f);
  Move(node, {-10, 0}, 0.1f);
  Frames(3, 0.05f);
  EXPECT_EQ(node->position.x, -10);
  Frames(4, 0.05f);
  EXPECT_EQ(node->position.x, 10);  // the first tween runs longer and still reaches its end
}

TEST_F(Motion, DoneCallbackIsNotCalledAfterKillOrWhenTheTargetIsDestroyed) {
  Move(node, {1, 0}, 0.1f).Done(node, Record("done"));
  auto killed = Move(node, {2, 0}, 0.1f).Done(node, Record("never")).Killed(node, Record("killed"));
  Frame(0.05f);
  killed.Kill();
  Frames(4, 0.05f);
  auto other = new Node("other");
  Move(other, {1, 0}, 0.1f).Done(node, Record("never"));
  Frame(0.05f);
  Destroy(other);
  Frames(4, 0.05f);
  Move(node, {3, 0}, 10).Done(node, Record("completed")).Complete();
  EXPECT_EQ(node->position.x, 3);
  EXPECT_THAT(recorded, ElementsAre("killed", "done", "completed"));
}

TEST_F(Motion, TweenPausesWithTheGameUnlessInRealTime) {
  auto other = new Node("other");
  now.scale = 0;
  Move(node, {1, 0}, 0.1f);
  Move(other, {1, 0}, 0.1f).RealTime();
  Frames(5, 0.05f);
  EXPECT_EQ(node->position.x, 0);
  EXPECT_EQ(other->position.x, 1);
}

TEST_F(Motion, SequenceRunsAllDueStepsInOrderInALongFrame) {
  Sequence steps(node);
  steps.Append(MoveX(node, 1, 0.01f).Done(node, Record("moved")));
  for (int i = 0; i < 3; i++) steps.Then(Record(std::to_string(i))).Wait(0.005f);
  steps.Join(MoveY(node, 1, 0.005f)).At(0, Record("first"));
  Frame(0.02f);
  Frame(0.1f);
  EXPECT_THAT(recorded, ElementsAre("first", "moved", "0", "1", "2"));
  EXPECT_EQ(node->position, (Vec2{1, 1}));
  EXPECT_FALSE(steps.Playing());
}

TEST_F(Motion, TweenAddedToAFinishedSequencePlaysAtOnce) {
  Sequence line(node);
  line.Append(MoveX(node, 1, 0.1f)).Then(Record("old"));
  Frames(10, 0.05f);
  line.Join(MoveY(node, 2, 0.1f).Ease(Ease::Linear));
  Frame(0.05f);
  Frame(0.05f);
  EXPECT_NEAR(node->position.y, 1, 1e-3);
  Frame(0.05f);
  EXPECT_EQ(node->position.y, 2);
  EXPECT_THAT(recorded, ElementsAre("old"));
}

TEST_F(Motion, NestedSequenceFollowsTheOuterClockAndLoop) {
  Sequence inner(node), outer(node);
  inner.Append(MoveX(node, 10, 0.1f).Ease(Ease::Linear)).Then(Record("turn"));
  outer.Append(inner).RealTime().Loops(2, Loop::BackAndForth);
  now.scale = 0;
  Frame(0.05f);
  Frame(0.05f);
  EXPECT_NEAR(node->position.x, 5, 1e-3);
  Frames(2, 0.05f);
  EXPECT_NEAR(node->position.x, 5, 1e-3);  // the second loop plays backwards
  Frames(2, 0.05f);
  EXPECT_NEAR(node->position.x, 0, 1e-3);
  EXPECT_FALSE(outer.Playing());
}

TEST_F(Motion, PunchAndShakeEndAtTheStartingValue) {
  node->position = {3, 4};
  PunchScale(node, {0.2f, 0.2f}, 0.5f, 1);
  Shake(node, 0.5f, {6, 6}, 30);
  float largest = 0, furthest = 0;
  for (int i = 0; i < 30; i++) {
    Frame(0.02f);
    largest = std::max(largest, node->scale.x);
    furthest = std::max(furthest, Distance(node->position, {3, 4}));
  }
  EXPECT_NEAR(largest, 1.2f, 0.01f);
  EXPECT_GT(furthest, 3);
  EXPECT_LE(furthest, 6.01f);
  EXPECT_EQ(node->scale.x, 1);
  EXPECT_EQ(node->position, (Vec2{3, 4}));
}

TEST_F(Motion, NodeMovedAlongAPathPassesAllPointsAtConstantSpeed) {
  Along(node, {{10, 0}, {10, 30}}, 1).Ease(Ease::Linear);
  Frame(0.25f);
  Frame(0.25f);
  EXPECT_NEAR(node->position.x, 10, 1e-3);
  EXPECT_NEAR(node->position.y, 0, 1e-3);
  Frames(3, 0.25f);
  EXPECT_EQ(node->position, (Vec2{10, 30}));
}
