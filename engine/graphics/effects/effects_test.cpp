#include <gmock/gmock.h>

#include "engine/core/random.h"
#include "engine/core/testing.h"
#include "engine/graphics/effects/particles.h"
#include "engine/graphics/effects/trail.h"

namespace {
class Shaker : public Component {
public:
  void Shake() { shakes++; }
  int shakes = 0;
  SCENE_COMPONENT(Shaker, Component)
};
SCENE_NAMES(Shaker, Shake)

ParticleEffect* Fountain() {
  static auto effect = ParticleEffect::Read(
      "length 0.5\nat 0.2: Shake\nemitter picture Effects/Drop rate 100 life 0.3 speed 1 2", "Fountain.txt");
  return effect.get();
}
}  // namespace

TEST(Effects, EveryEffectFilePlaysWithoutWarnings) {
  std::vector<std::string> warnings;
  LogListener listener([&](LogLevel level, auto& text) {
    if (level == LogLevel::Warning) warnings.push_back(text);
  });
  for (const std::string& file : ContentFiles("effects")) {
    Particles* particles = PlayEffect(file.substr(8, file.size() - 12), {});
    RunFrames(2);
    EXPECT_TRUE(particles->Running()) << file;
  }
  EXPECT_THAT(warnings, testing::IsEmpty());
}

TEST(Effects, EffectReportsItsElapsedTimeAndRunsUntilItsLastParticleIsGone) {
  Particles* particles = (new Node("Fountain", nullptr, false))->Add<Particles>();
  auto shaker = particles->node->Add<Shaker>();
  particles->effect = Fountain();
  EXPECT_FLOAT_EQ(particles->Length(), 0.5f);
  EXPECT_FALSE(particles->Running());

  particles->node->SetActive(true);
  RunFrames(20);
  EXPECT_NEAR(particles->Elapsed(), 0.4f, 1e-4f);
  EXPECT_EQ(shaker->shakes, 1);
  RunFrames(10);
  EXPECT_FALSE(particles->IsEmitting());
  EXPECT_TRUE(particles->Running());  // the last drops still fly
  RunFrames(15);
  EXPECT_FALSE(particles->Running());

  particles->duration = 2, particles->loops = true;
  particles->Play();
  RunFrames(105);
  EXPECT_NEAR(particles->Elapsed(), 0.1f, 1e-3f);
  particles->Stop();
  RunFrames(20);
  EXPECT_FALSE(particles->Running());
}

TEST(Effects, NewEffectStartsWhileOldParticlesStillFly) {
  Particles* particles = PlayEffect("InkBurst", {});
  RunFrames(5);
  particles->effect = Fountain();
  RunFrames(1);
  particles->Play();
  RunFrames(5);
  EXPECT_TRUE(particles->IsEmitting());
}

TEST(Effects, FinishedEffectNodesAreReused) {
  Particles* first = PlayEffect("Pop", {1, 2});
  Particles* second = PlayEffect("Pop", {3, 4});
  EXPECT_NE(first, second);
  RunFrames(60);
  EXPECT_FALSE(first->node->Active());
  EXPECT_EQ(PlayEffect("Smoke", {5, 6}), first);
  EXPECT_TRUE(first->node->Shown());
}
