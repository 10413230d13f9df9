#include "game/progression/adventure_post_match.h"

#include "engine/scene/scene.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/not_yet.h"
#include "game/progression/adventure_result_panels.h"
#include "game/progression/ways_on.h"

void AdventurePostMatch::Show(bool isPlayerWin) {
  if (isPlayerWin) AdventureWinPostMatchCanvas::Show();
  else AdventureLosePostMatchCanvas::Show();
}

void AdventurePostMatch::PlayAgain() {
  if (MVC_MusselTracker::GetMusselCount() > 0) return GoOnTo(ActiveScene(), 2);
  NotYet("the sale of mussels");
  DialogManager::Show("LK.Result.NoMussels", LanguageManager::GetTextFormat(
                                                 "LK.Result.NextMussel", {MVC_MusselTracker::GetTimeTilNextMussel()}));
}

void AdventurePostMatch::Back() {
  if (Character_GlobalInfo::gameMode == GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION) NotYet("the adventure's ending");
  GoOnTo("Scene_LoadLevels", 2);
}
