// For tests that need a battle, and not every shot of it: the short way in and out.
//   StartMatch(game, GameMode::QUICK_PLAY);
//   EndMatch(game, Model::GameResult::Player1_Won);
//   game.WaitToSee("QuickResult(Clone)");
#pragma once
#include "game/battle_model/controls/current_match.h"
#include "game/foundation/character_global_info.h"
#include "tests/play/game.h"

constexpr auto IsPlayed = [] {  // it stands, and shots count
  return CurrentMatch() && CurrentMatch()->gamePhase == Model::GamePhase::Gameplay;
};

constexpr auto ResultHere = [] { return CurrentMatch() ? CurrentMatch()->GameResult() : Model::GameResult::NA; };

inline void StartMatch(Game& game, GameMode mode) {
  game.Do([](GameMode mode) { Character_GlobalInfo::gameMode = mode; }, mode);
  game.Open("MVC_GameScene");
  game.Wait(0.1f);  // the battle before may have been in the same scene
  game.WaitFor(IsPlayed);
}

inline void EndMatch(Game& game, Model::GameResult result) {  // as soon as it is played
  game.WaitFor(IsPlayed);
  game.Do([](Model::GameResult result) { CurrentMatch()->SetGameEndResult(result); }, result);
}
