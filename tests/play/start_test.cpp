// From the first picture to the first screen that takes a press, as players in different places meet it.
#include <gtest/gtest.h>

#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/view/view_core.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/tutorial/mvc_tutorial_manager.h"
#include "tests/play/game.h"

static MVCTutorialPart* Part() { return MVCTutorialPart::CurrentTutorialPart.value.Get(); }

// Does what the lesson's finger shows, as often as it asks. On the right side, as the player chose.
static void FollowTheLesson(Game& game) {
  game.WaitFor([] { return Part() != nullptr; });
  while (game.Ask([] { return Part() != nullptr; })) {
    game.WaitFor([] {
      auto& player = View_Core::Model()->Player1;
      return !Part() || (!Part()->isFinished && player.ReloadingTime == 0 && player.SwitchingTime == 0);
    });
    if (game.Ask([] { return Part() && Part()->WantsClam(); })) {
      game.Press("RightClam/Open");
      game.Wait(0.3f);
      game.Press("RightSwitcher/Skin");  // away again, by mistake
      game.Wait(0.3f);
    }
    if (game.Ask([] { return Part() && Part()->WantsExchange(); })) game.Press("RightSwitcher/Skin");
    game.Wait(0.2f);
    game.Do([] { input->Down(0, Vec2{0.75f, 0.5f} * *screenSize); });
    game.Wait(0.1f);
    game.Do([] {
      auto control = Control_Input::RightSide.value.Get();
      if (Part()) input->Move(0, {0.75f * screenSize->x, control->HeightOf(Part()->lane)});
    });
    game.Wait(0.1f);
    game.Do([] { input->Up(0); });
    game.Wait(0.5f);
  }
}

TEST(PlayStart, NewPlayersAreLedToTheirFirstBattle) {
  std::string profile;
  {
    Game game({"--scene", "Init"});
    profile = game.profile.string();
    game.WaitForScene("InteractiveTutorialAdvanced");
    game.Press("RightSide");
    FollowTheLesson(game);
    EXPECT_TRUE(game.Ask([] { return Model::IsWinOfPlayer1(View_Core::Model()->GameResult()); }));
    game.WaitForScene("StoryVideo");
    EXPECT_LT(game.Ask([] { return now.time; }), 90) << "seconds";
    EXPECT_EQ(game.Ask([] { return UserDataDictionary::Settings().FlipNegateX(); }), -1);
    game.Press("Skip");
    game.Press("Cancel");
    game.WaitForScene("QuickPlay");
    game.Wait(3);
    game.TakePicture("build/pictures/quick-play.png");
    game.Press("Help");  // the lesson again, and back
    game.Press("PlayLesson");
    game.WaitFor([] { return Part() != nullptr; });
    game.Press("Skip");
    game.WaitForScene("QuickPlay");
    game.Wait(3);
    game.Press("Play");
    game.WaitForScene("MVC_GameScene");
    EXPECT_EQ(game.Ask([] { return int(GameMode(Character_GlobalInfo::gameMode)); }), int(GameMode::QUICK_PLAY));
  }
  {
    Game game({"--scene", "Init", "--profile", profile});  // the lesson comes only once
    game.WaitForScene("QuickPlay");
  }
  Game game({"--scene", "Init", "--profile", profile});
  game.SetNetwork(false);
  game.WaitForScene("OfflineTitleScreen");
  game.Wait(1);
  game.TakePicture("build/pictures/offline.png");
  EXPECT_FALSE(game.Sees("LogIn"));
  game.SetNetwork(true);
  game.WaitToSee("LogIn");
}
