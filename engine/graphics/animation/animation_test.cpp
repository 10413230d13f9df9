#include "engine/graphics/animation/animation.h"

#include <gmock/gmock.h>

#include "engine/core/testing.h"
#include "engine/graphics/sprite.h"

namespace {
class Finger : public Component {
public:
  void Shoot(int number) { shots.push_back(number); }
  void Again() { node->Get<Animation>()->Play("Press"); }
  std::vector<int> shots;
  float angle = 0;  // the node has an `angle`, too: a clip has to name the component to change this one
  SCENE_COMPONENT(Finger, Component)
};
SCENE_NAMES(Finger, angle, Shoot, Again)

Ref<AnimationClip> Clip(const std::string& path, const std::string& text) {
  static std::vector<std::unique_ptr<AnimationClip>> all;
  all.push_back(AnimationClip::Read(text, path + ".txt"));
  all.back()->path = path;
  return all.back().get();
}

struct AnimationTest : testing::Test {
  Node* node = new Node("Hand");
  Sprite* light = (new Node("Light", node))->Add<Sprite>();
  Finger* finger = node->Add<Finger>();
  Animation* animation = node->Add<Animation>();
};
}  // namespace

TEST_F(AnimationTest, ClipAnimatesFieldsAndCallsMethodsOnTime) {
  animation->clips = {
      Clip("aim/Press",
           "length 1\nloop\nposition: 0 0 0, 0.5 10 -4, 1 0 0\ncolor of Light: 0 #ffffff00, 0.5 #ffffff\n"
           "active of Light: 0 true, 0.8 false\nat 0: Shoot 1\nat 0.9: Shoot 2"),
      Clip("aim/Once", "angle: 0 0, 0.2 90 OutBack\nFinger.angle: 0 0, 0.2 7\nat 0.1: Again")};
  EXPECT_TRUE(animation->Play());
  animation->Advance(0.25f);
  EXPECT_EQ(node->position, (Vec2{5, -2}));
  EXPECT_FLOAT_EQ(light->color.a, 0.5f);
  animation->Advance(2.6f);  // passes the end of the loop twice
  EXPECT_EQ(finger->shots, (std::vector<int>{1, 2, 1, 2, 1}));
  EXPECT_FALSE(light->node->Active());

  EXPECT_FALSE(animation->Play("Nothing"));
  EXPECT_TRUE(animation->Playing("Press"));
  EXPECT_TRUE(animation->Play("Once"));
  animation->Advance(0.5f);  // calls Again, which plays Press
  EXPECT_EQ(animation->State(), "Press");
  EXPECT_EQ(animation->Time(), 0);

  animation->Sample("Once", 0.2f);
  EXPECT_EQ(node->angle, 90);
  EXPECT_EQ(finger->angle, 7);
  EXPECT_FALSE(animation->Playing());
}

TEST_F(AnimationTest, ClipLengthIsKnownWhileTheNodeIsHidden) {
  auto hidden = (new Node("Hidden", nullptr, false))->Add<Animation>();
  hidden->clips = {Clip("Frames", "angle: 0 0, 0.4 3"), Clip("Long", "length 2\nangle: 0 0")};
  EXPECT_FLOAT_EQ(hidden->Length(), 0.4f);
  EXPECT_FLOAT_EQ(hidden->Length("Long"), 2);
  EXPECT_FLOAT_EQ(hidden->Length("None"), 0);
}

TEST_F(AnimationTest, InvalidClipReportsWhatIsWrong) {
  ExpectError("no picture \"zero\"");
  const std::pair<const char*, const char*> faults[] = {{"length 1\nangle: 0 zero, 1 2", "bad.txt:2: "},
                                                        {"angle: 0.5 1, 0.2 2", "times must go up"},
                                                        {"angle: 0 1 2 3 Linear", "is too much"},
                                                        {"walk 3", "expected length"},
                                                        {"at 0.5:", "METHOD"}};
  for (auto [text, message] : faults) {
    try {
      AnimationClip::Read(text, "bad.txt");
      ADD_FAILURE() << "accepted: " << text;
    } catch (const std::runtime_error& fault) {
      EXPECT_THAT(fault.what(), testing::HasSubstr(message));
    }
  }
  animation->clips = {Clip("Odd", "height: 0 1")};
  EXPECT_THROW(animation->Play(), std::runtime_error);
}
