// From the first picture to the first screen that takes a press, as players in different places meet it.
#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "game/foundation/character_global_info.h"
#include "tests/play/game.h"

TEST(PlayStart, NewPlayersAreLedToTheirFirstBattle) {
  std::string profile;
  {
    Game game({"--scene", "Init"});
    profile = game.profile.string();
    game.WaitFor([] { return ActiveScene() == "InteractiveTutorialAdvanced"; });
    game.TakePicture("build/pictures/lesson.png");
    game.Press("GoOn");
    game.WaitFor([] { return ActiveScene() == "StoryVideo"; });
    game.Press("Skip");
    game.Press("Cancel");
    game.WaitFor([] { return ActiveScene() == "QuickPlay"; });
    game.Wait(3);
    game.TakePicture("build/pictures/quick-play.png");
    game.Press("Play");
    game.WaitFor([] { return ActiveScene() == "MVC_GameScene"; });
    EXPECT_EQ(game.Ask([] { return int(GameMode(Character_GlobalInfo::gameMode)); }), int(GameMode::QUICK_PLAY));
  }
  {
    Game game({"--scene", "Init", "--profile", profile});  // the lesson comes only once
    game.WaitFor([] { return ActiveScene() == "QuickPlay"; });
  }
  Game game({"--scene", "Init", "--profile", profile});
  game.SetNetwork(false);
  game.WaitFor([] { return ActiveScene() == "OfflineTitleScreen"; });
  game.Wait(1);
  game.TakePicture("build/pictures/offline.png");
  EXPECT_FALSE(game.Sees("LogIn"));
  game.SetNetwork(true);
  game.WaitToSee("LogIn");
}
