#include "game/progression/adventure_post_match.h"

#include "game/economy/express_mussel_purchase_canvas.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/game_save.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/adventure_result_panels.h"
#include "game/progression/story_movie_ctrl.h"
#include "game/progression/ways_on.h"

void AdventurePostMatch::Show(bool isPlayerWin) {
  if (isPlayerWin) AdventureWinPostMatchCanvas::Show();
  else AdventureLosePostMatchCanvas::Show();
}

void AdventurePostMatch::PlayAgain() {
  if (ExpressMusselPurchaseCanvas::IsEnough(1)) FightAgain(2);
}

// Each character that stood up to the boss sees the ending once.
static bool EndingIsDue() {
  if (Character_GlobalInfo::gameMode != GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION) return false;
  const std::string seen = "BEAT_BOSS_" + NameOf(Character_GlobalInfo::GetMainPlayer().ID);
  auto& save = UserDataDictionary::Gamesave();
  if (save.GetGameSaveFlags(seen, false)) return false;
  save.SetGameSaveFlags(seen, true);
  return true;
}

void AdventurePostMatch::Back() {
  if (EndingIsDue()) StoryMovieCtrl::PlayED();
  else GoOnTo("Scene_LoadLevels", 2);
}
