// Starts a battle and ends it at once, or lets a bot play it instead of the player:
//   StartMatch(game, GameMode::QUICK_PLAY);
//   EndMatch(game, Model::GameResult::Player1_Won);
//   game.WaitToSee("QuickResult(Clone)");
#pragma once
#include "engine/core/node.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/battle_model/model/bot_profile.h"
#include "game/foundation/character_global_info.h"
#include "tests/play/game.h"

constexpr auto HasBattleBegun = [] {  // true as soon as the battle accepts shots
  return CurrentMatch() && CurrentMatch()->gamePhase == Model::GamePhase::Gameplay;
};

constexpr auto LocalResult = [] { return CurrentMatch() ? CurrentMatch()->GameResult() : Model::GameResult::NA; };

inline void StartMatch(Game& game, GameMode mode) {
  game.Do([](GameMode mode) { Character_GlobalInfo::gameMode = mode; }, mode);
  game.Open("MVC_GameScene");
  game.Wait(0.1f);  // until the previous battle has closed: the next line must wait for the new one
  game.WaitFor(HasBattleBegun);
}

inline void EndMatch(Game& game, Model::GameResult result) {  // waits until the battle has begun, then ends it
  game.WaitFor(HasBattleBegun);
  game.Do([](Model::GameResult result) { CurrentMatch()->SetGameEndResult(result); }, result);
}

inline void LetBotPlay(Game& game, int level) {
  game.Do(
      [](int level) {
        auto bot = (new Node("Hand"))->Add<MVC_Bot2>();
        bot->Settings = Model::MVC_Bot_Profile::GetAdventureModeBot(level);
        bot->SetControlsPlayer2(false);
      },
      level);
}
