// The advanced lesson, which explains the differences between fighters.
#include <gtest/gtest.h>

#include <numeric>

#include "game/battle_model/model/model_events.h"
#include "game/lan/network_manager_custom.h"
#include "game/online/adv_tutorial_button.h"
#include "game/player_data/once.h"
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"
#include "tests/play/lesson.h"

static void OpenAdvancedLesson(Game& game) {
  game.Open("Credits");
  game.Do([] { TutorialDataManager::LoadTutorial(true, "QuickPlay", false, false); });
  game.WaitFor([] { return DemoManager::Instance() && DemoManager::Instance()->Step(); });
}

static int Stage(Game& game) {
  return game.Ask([] { return DemoManager::Instance() ? DemoManager::Instance()->currentStage : -1; });
}

static std::array<int, 2> shots;  // shots per side in the lesson's first race, counted in the game's process

TEST(PlayAdvancedLesson, AdvancedLessonShowsAllStepsAndCountsShotsCorrectly) {
  Game game;
  OpenAdvancedLesson(game);
  game.Do([] {
    Model::Model_Events::Instance().OnPlayerShot.Add(
        DemoManager::Instance(), std::function([](float, Model::Player who, Model::AimTarget, Model::BubbleTypes,
                                                  Model::BubbleTypes, Model::BubbleTypes, bool) {
          shots[size_t(who)] += DemoManager::Instance()->currentStage == 7;
        }));
  });
  std::vector<int> seen;
  while (!game.Sees("Finish")) {
    const int stage = Stage(game);
    if (seen.empty() || seen.back() != stage) seen.push_back(stage);
    if (stage == 8) {
      const auto fired = game.Ask([] { return std::vector(shots.begin(), shots.end()); });
      const std::string expected = "You " + std::to_string(fired[0]) + ", Butcher " + std::to_string(fired[1]);
      EXPECT_TRUE(game.TextOf("Caption").starts_with(expected)) << expected << " but " << game.TextOf("Caption");
      EXPECT_GT(fired[0], fired[1]);
    }
    const bool plays = game.Ask([] {
      return DemoManager::Instance()->IsPlayersTurn() && InteractiveTutorialManager::PlayerRings().CanShoot();
    });
    if (plays) MakeShownMove(game);
    else game.Wait(0.3f);
  }
  std::vector<int> all(seen.size());
  std::iota(all.begin(), all.end(), 0);
  EXPECT_EQ(seen, all);
  EXPECT_GE(seen.size(), 41);
  game.Wait(30);
  EXPECT_TRUE(game.Sees("Paper/Caption")) << "the last caption must stay";
  game.Press("Finish");
  game.WaitForScene("QuickPlay");
}

TEST(PlayAdvancedLesson, AdvancedLessonCanBeSkippedAtOnce) {
  Game game;
  OpenAdvancedLesson(game);
  game.Press("Skip");
  game.WaitForScene("QuickPlay");
}

TEST(PlayAdvancedLesson, AdvancedLessonIsOfferedOnceAfterTenMatches) {
  Game game;
  for (int offers : {0, 1, 0}) {
    game.Open("Credits");
    game.Open("QuickPlay");
    game.Wait(4);
    EXPECT_EQ(game.Sees("Box/Yes"), offers == 1);
    if (offers) game.Press("Box/No");
    for (int match = 0; match < 10; match++) game.Do([] { AdvancedTutorialOffer::CountMatch(); });
  }
}

TEST(PlayAdvancedLesson, StartingTheAdvancedLessonClosesTheLanConnection) {
  Game game;
  game.Do([] { Once::PVPTutorialPlayed = true; });  // otherwise the lobby would offer this lesson at once
  game.Open("NetworkLobby");
  game.WaitFor([] { return NetworkManager_Custom::IsNetwork(); });
  game.PressTogether({"OpenMatch", "Lesson", "Leave"});
  game.WaitForScene("InteractiveTutorialAdvanced");
  EXPECT_FALSE(game.Ask([] { return NetworkManager_Custom::IsNetwork(); }));
  game.Press("Skip");
  game.WaitForScene("NetworkLobby");
}
