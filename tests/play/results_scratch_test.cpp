#include <gtest/gtest.h>

#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "game/battle_model/results/game_over_panel.h"
#include "game/battle_model/view/view_core.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/post_match_canvas.h"
#include "game/progression/ranking_controller.h"
#include "tests/play/game.h"
using namespace Model;
static void EndWith(Game& game, GameResult result) {
  game.WaitFor([] { return View_Core::Model() && View_Core::Model()->gamePhase == GamePhase::Gameplay; });
  game.Do([](GameResult result) { View_Core::Model()->SetGameEndResult(result); }, result);
}
[[maybe_unused]] static void PlayTo(Game& game, GameMode mode, GameResult result) {
  game.Do([](GameMode mode) { Character_GlobalInfo::gameMode = mode; }, mode);
  game.Open("MVC_GameScene");
  EndWith(game, result);
}


TEST(Scratch, Online) {
  Game game({"--size", "1600x900"});
  game.Do([] {
    PostMatchCanvas::IsPublicMatch = true;
    Character_GlobalInfo::SetMainPlayer(CharacterNameID::IKA_COWBOY);
    Character_GlobalInfo::SetOpponentPlayer(CharacterNameID::TAKO_HERO);
    UserDataDictionary::Settings().UserName = "Coral";
    auto& stats = UserDataDictionary::Stats();
    stats.SetCurrentCharacterBP(130); stats.SetCurrentCharacterRank(PlayerRank::D);
  });
  PlayTo(game, GameMode::PVP_NETWORKED, GameResult::Player1_Won);
  game.WaitToSee("Record/Wins"); game.Wait(18.5f);
  for (int i = 10; i < 22; i++) {
    game.Wait(0.5f);
    game.TakePicture("/tmp/results_w/r" + std::to_string(i) + ".png");
  }
}
