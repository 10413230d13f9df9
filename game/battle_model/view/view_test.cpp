#include "engine/core/testing.h"
#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/hud/dynamic_message_ui_controller.h"
#include "game/battle_model/view/view_camera.h"
#include "game/battle_model/view/view_pop_animations.h"

using Model::AimTarget;
using Model::BubbleTypes;

TEST(ControlInput, LowFingersAimAtUpperEnds) {
  // The span is centred and half as high as its marks: 350 to 650.
  struct {
    float y;
    AimTarget aim;
  } cases[] = {
      {100, AimTarget::Top_OuterRing},    {351, AimTarget::Top_OuterRing},    {420, AimTarget::Top_MiddleRing},
      {440, AimTarget::Top_InnerRing},    {470, AimTarget::Trash},            {530, AimTarget::Trash},
      {540, AimTarget::Bottom_InnerRing}, {649, AimTarget::Bottom_OuterRing}, {790, AimTarget::Bottom_OuterRing},
  };
  for (auto& c : cases) EXPECT_EQ(Control_Input::SegmentAt(c.y, 800, 200, 0), c.aim) << c.y;
}

TEST(BattleCamera, FitsBetweenTheShapesItKnows) {
  const std::vector<View_AspectRatioManager::AspectRatio> table = {{2, 1, 5, 6}, {1.75f, 1, 5, 4}, {1.25f, 1, 7, 4}};
  auto fit = [&](float aspect) { return View_AspectRatioManager::For(table, {aspect * 1000, 1000}); };
  EXPECT_FLOAT_EQ(fit(2.2f).BattleGridSpacing, 6);
  EXPECT_FLOAT_EQ(fit(1.875f).BattleGridSpacing, 5);
  EXPECT_FLOAT_EQ(fit(1.75f).OrthographicSize, 5);
  EXPECT_FLOAT_EQ(fit(1.5f).OrthographicSize, 6);
  EXPECT_FLOAT_EQ(fit(0.5f).OrthographicSize, 17.5f) << "as much to both sides as in the last shape";
}

TEST(PopAnimations, TheNearestEffectWins) {
  View_PopAnimations pops;
  pops.effects = {{.effect = "any"},
                  {.bubbleType = BubbleTypes::Ink, .effect = "ink"},
                  {.animationKey = "Trashed", .effect = "trash"}};
  EXPECT_EQ(pops.Find(BubbleTypes::Ink, "")->effect, "ink");
  EXPECT_EQ(pops.Find(BubbleTypes::Ink, "Trashed")->effect, "trash");
  EXPECT_EQ(pops.Find(BubbleTypes::Red, "Unheard")->effect, "any");
  EXPECT_EQ(pops.Find(BubbleTypes::NA, "Trashed"), nullptr);
}

TEST(Messages, GreaterShotsGetGreaterWords) {
  struct {
    int hits;
    const char* word;
    int voice;
  } cases[] = {{2, "", -1},
               {3, "Good!", 0},
               {13, "1/3 Destroyed!", 10},
               {16, "Unbelievable!", 13},
               {19, "Devastating!", 14},
               {20, "FATAL!", 15},
               {38, "Monster!", 16},
               {39, "DESTROYED!", 17}};
  for (auto& c : cases) {
    const auto reaction = DynamicMessageUIController::DetermineReactionName(c.hits);
    EXPECT_EQ(reaction.word, c.word) << c.hits;
    EXPECT_EQ(reaction.index, c.voice) << c.hits;
  }
}
