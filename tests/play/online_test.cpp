// Two players on two computers: each game is a process with a player of its own, and the second one uses the server
// inside the first.
#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/battle_model/model/bot_profile.h"
#include "game/battle_model/view/model_manager.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/user_data_dictionary.h"
#include "services/cloud/cloud_database.h"
#include "tests/play/sign_up.h"

using Flow = MVC_Multiplayer_Manager_Base;
using Model::GameResult;

namespace {

std::string ServerOf(Game& game) {
  return game.Ask([] { return Cloud().address; }).substr(std::string("http://").size());
}

void EnterLobby(Game& game, const std::string& name) {
  game.Do([] { DeviceBasedData::showBasicTutorial = false; });
  SignUp(game, name, name + "@reef.sea");
  game.WaitFor([] { return ActiveScene() == "Menu_Title_Screen"; });
  game.Open("NetworkLobbyNew");
}

void WaitForPhase(Game& game, Flow::MVC_Multiplayer_States phase) {
  game.WaitFor([](int phase) { return Flow::Instance() && Flow::Instance()->State() == phase; }, int(phase));
}

void LetComputerPlay(Game& game, int level) {
  game.Do(
      [](int level) {
        auto bot = (new Node("Hand"))->Add<MVC_Bot2>();
        bot->Settings = Model::MVC_Bot_Profile::GetAdventureModeBot(level);
        bot->SetControlsPlayer2(false);
      },
      level);
}

constexpr auto result = [] {
  auto battle = Model_Manager::Instance();
  return battle ? battle->Model->GameResult() : GameResult::NA;
};

}  // namespace

TEST(PlayOnline, TwoPlayersMeetPlayAMatchAndPlayAgain) {
  Game host({"--scene", "QuickPlay"});
  Game guest({"--scene", "QuickPlay", "--server", ServerOf(host)});
  EnterLobby(host, "Coral");
  EnterLobby(guest, "Reef");

  host.Press("Find");
  host.Wait(2);
  guest.Press("Find");
  for (Game* game : {&host, &guest}) WaitForPhase(*game, Flow::State_CharacterSelect);
  EXPECT_EQ(host.Ask([] { return CloudOpponent::current().userName; }), "Reef");
  EXPECT_EQ(guest.Ask([] { return CloudOpponent::current().userName; }), "Coral");

  host.Press("Fight");
  guest.Press("Fight");
  for (Game* game : {&host, &guest}) WaitForPhase(*game, Flow::State_Game);
  LetComputerPlay(host, 11);
  LetComputerPlay(guest, 1);
  host.patience = guest.patience = 400;
  for (Game* game : {&host, &guest}) game->WaitFor([] { return result() != GameResult::NA; });
  EXPECT_EQ(int(host.Ask(result)), int(Mirrored(guest.Ask(result))));
}
