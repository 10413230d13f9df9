#include "game/results/view_pvp_game_over_quote.h"

#include "engine/core/testing.h"
#include "game/battle_model/view/match_summary.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/character_localization.h"

using Model::GameResult;

TEST(WinnersQuote, WinnersQuoteDependsOnHowTheMatchEnded) {
  const CharacterLocalization cowboy(CharacterNameID::IKA_COWBOY);
  struct {
    GameResult result;
    int bubblesLeft;
    std::string quote;
  } cases[] = {
      {GameResult::Player1_Won, 5, cowboy.winQuote5Balls()},
      {GameResult::Player1_Won, 6, cowboy.winQuote19Balls()},
      {GameResult::Player1_Won, 39, cowboy.winQuote20Balls()},
      {GameResult::Timeout_Player1_Won, 25, cowboy.winQuoteTimeOut()},
      {GameResult::DoubleKO, 0, LanguageManager::GetText("LK.DrawQuote")},
  };
  for (auto& c : cases) {
    MatchSummary match{c.result, {CharacterNameID::IKA_COWBOY, 0, 0, c.bubblesLeft}, {CharacterNameID::TAKO_HERO}};
    EXPECT_EQ(View_PVPGameOverQuote().GetQuoteData(match).quote, c.quote) << c.bubblesLeft;
  }
}
