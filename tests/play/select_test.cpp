// From the titles into a battle: how strong, who, and where.
#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/battle_model/view/view_core.h"
#include "game/foundation/character_global_info.h"
#include "tests/play/game.h"

using namespace Model;

constexpr auto fighting = [] { return View_Core::Model() && View_Core::Model()->gamePhase == GamePhase::Gameplay; };

TEST(PlaySelect, PracticeMeetsAComputerAsStrongAsAskedFor) {
  Game game;
  game.Open("OfflineTitleScreen");
  game.Press("Practice");
  game.Press("PracticeModeDifficultyCanvas(Clone)/Close");  // another time
  game.Wait(1);
  EXPECT_FALSE(game.Ask([] { return bool(MVC_Bot_Base::P2Bot.value); }));
  game.Press("Practice");
  game.Press("Hard");
  game.WaitFor([] { return ActiveScene() == "PracticeModeCharacterSelect"; });
  game.Press("IkaCowboy");
  game.Press("IkaWaitress");  // not ours
  game.Wait(1);
  EXPECT_FALSE(game.Ask([] { return FindNode("Fight")->Get<Button>()->interactable; }));
  game.Press("Next");
  game.Press("TakoGypsy");
  game.Press("Fight");
  game.WaitFor([] { return ActiveScene() == "MVC_GameScene"; });
  game.WaitFor(fighting);
  EXPECT_EQ(game.Ask([] { return View_Core::Model()->Player1.Name; }), CharacterNameID::TAKO_GYPSY);
  EXPECT_TRUE(game.Ask([] { return MVC_Bot_Base::Plays(Player::Two); }));
}
