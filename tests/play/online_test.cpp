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

constexpr auto losses = [] { return UserDataDictionary::Stats().TotalPVPLosses(); };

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

  for (Game* game : {&host, &guest}) game->WaitToSee("Invitation/Yes");
  EXPECT_EQ(host.Ask(losses) + guest.Ask(losses), 1);  // the records of both know it
  host.TakePicture("build/pictures/rematch.png");
  host.Press("Invitation/Yes");
  guest.Press("Invitation/Yes");
  host.Press("Wager/Go");
  guest.Press("Wager/Go");
  for (Game* game : {&host, &guest}) WaitForPhase(*game, Flow::State_CharacterSelect);
  guest.Press("Fight");
  host.Press("Fight");
  for (Game* game : {&host, &guest}) WaitForPhase(*game, Flow::State_Game);
  for (Game* game : {&host, &guest})
    game->WaitFor([] { return Model_Manager::Instance() && Model_Manager::Instance()->Model->GameTime > 1; });

  guest.Open("Menu_Title_Screen");  // leaves in the middle of it
  host.WaitToSee("MatchConnectivity(Clone)/Heading");
  host.TakePicture("build/pictures/connection.png");
  host.WaitToSee("Find");
}

TEST(PlayOnline, AHostWhomNobodyJoinsMeetsAComputerThatLooksLikeAPlayer) {
  Game game({"--scene", "QuickPlay"});
  EnterLobby(game, "Coral");
  game.Press("Find");
  game.Wait(14);
  EXPECT_FALSE(game.Ask([] { return Flow::IsBotMatch(); }));
  game.WaitToSee("MatchFoundCanvas(Clone)/UserName");
  game.Wait(1);
  game.TakePicture("build/pictures/match-found.png");
  EXPECT_NE(game.TextOf("MatchFoundCanvas(Clone)/UserName"), "");
  WaitForPhase(game, Flow::State_CharacterSelect);
  game.Wait(3);
  game.TakePicture("build/pictures/online-choice.png");
  game.Wait(20);  // time is up: the fighter on show goes
  WaitForPhase(game, Flow::State_Game);
  LetComputerPlay(game, 11);
  game.patience = 400;
  game.WaitFor([] { return result() != GameResult::NA; });
  game.Press("Invitation/Yes");
  game.Press("Declined/Lobby");  // computers don't play again
  game.WaitToSee("Find");
}
