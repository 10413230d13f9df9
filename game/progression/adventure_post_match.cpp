#include "game/progression/adventure_post_match.h"

#include "game/battle_model/results/match_summary.h"
#include "game/economy/express_mussel_purchase_canvas.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/game_save.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/adventure_result_panels.h"
#include "game/progression/story_panel_script.h"
#include "game/progression/ways_on.h"

void AdventurePostMatch::Show(bool isPlayerWin) {
  if (isPlayerWin) AdventureWinPostMatchCanvas::Show();
  else AdventureLosePostMatchCanvas::Show();
}

void AdventurePostMatch::PlayAgain() {
  if (ExpressMusselPurchaseCanvas::IsEnough(1)) FightAgain(2);
}

static std::string SeenBy(CharacterNameID fighter) { return "BEAT_BOSS_" + NameOf(fighter); }

bool AdventurePostMatch::EndingWasSeen() {
  auto& save = UserDataDictionary::Gamesave();
  return std::ranges::any_of(CHARACTER_IDS, [&](auto& one) { return save.GetGameSaveFlags(SeenBy(one.id), false); });
}

// Each character that beat the boss for good sees the ending once.
static bool EndingIsDue() {
  if (Character_GlobalInfo::gameMode != GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION) return false;
  const std::string seen = SeenBy(Character_GlobalInfo::GetMainPlayer().ID);
  auto& save = UserDataDictionary::Gamesave();
  if (save.GetGameSaveFlags(seen, false)) return false;
  save.SetGameSaveFlags(seen, true);
  return true;
}

// What the story has to tell now that this stage is won; empty: nothing.
static std::string DuePart() {
  static const std::map<int, std::string> parts = {{4, "_P1"}, {8, "_P2"}, {11, "_PB"}};
  if (!Model::IsWinOfPlayer1(MatchSummary::Current().result)) return "";
  if (EndingIsDue()) return "_End";
  auto part = parts.find(Character_GlobalInfo::stage_CurrentLevel());
  const bool due = Character_GlobalInfo::gameMode == GameMode::ADVENTURE_NORMAL && part != parts.end() &&
                   StoryPanelScript::IsDue(part->second);
  return due ? part->second : "";
}

void AdventurePostMatch::Back() {
  const std::string part = DuePart();
  if (part.empty()) GoOnTo("Scene_LoadLevels", 2);
  else StoryPanelScript::Tell(part);
}
