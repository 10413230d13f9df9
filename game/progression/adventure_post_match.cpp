#include "game/progression/adventure_post_match.h"

#include "game/battle_model/controls/occasion.h"
#include "game/economy/mussels/express_mussel_purchase_canvas.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/player_global.h"
#include "game/player_data/adventure_records.h"
#include "game/player_data/game_save.h"
#include "game/player_data/once.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/adventure_result_panels.h"
#include "game/progression/story_panel_script.h"

// For each fighter, the part of the story that became due by winning a stage.
static PlayerGlobal<std::map<CharacterNameID, std::string>> dueStories;
static std::string& DueStory() { return (*dueStories)[Character_GlobalInfo::GetMainPlayer().ID]; }

static PlayerGlobal<bool> justWon{false};  // the story continues only after a win

static void SetDueStory() {
  static const std::map<int, std::string> parts = {{4, "_P1"}, {8, "_P2"}, {11, "_PB"}};
  auto part = parts.find(Character_GlobalInfo::stage_CurrentLevel());
  if (Character_GlobalInfo::gameMode != GameMode::ADVENTURE_NORMAL || part == parts.end()) return;
  if (StoryPanelScript::IsDue(part->second)) DueStory() = part->second;
}

void AdventurePostMatch::Show(bool isPlayerWin) {
  justWon = isPlayerWin;
  if (!isPlayerWin) return AdventureLosePostMatchCanvas::Show();
  SetDueStory();
  AdventureWinPostMatchCanvas::Show();
}

void AdventurePostMatch::PlayAgain() {
  if (!ExpressMusselPurchaseCanvas::HasEnoughOrOffersMore(1)) return;
  justWon = false;
  FightAgain();
}

static std::string TakeDueStory() { return AdventurePostMatch::EndingIsDue() ? "_End" : std::exchange(DueStory(), ""); }

void AdventurePostMatch::Back() {
  const std::string part = justWon ? TakeDueStory() : "";
  if (part.empty()) AsyncSceneLoader::LoadWithLoadingScreen("Scene_LoadLevels");
  else StoryPanelScript::ShowPart(part);
}

bool AdventurePostMatch::ShowDueStory() {
  const bool wonBefore = GetAdventureProgressForCurrentCharacter().GetCurrentLevelData().NormalMode().Passed;
  if (wonBefore && !EndingIsDue()) return false;  // the story continues only before a stage that isn't won yet
  const std::string part = TakeDueStory();
  if (!part.empty()) StoryPanelScript::ShowPart(part);
  return !part.empty();
}

// The unlocked stage that isn't won yet, even if the player has just replayed an earlier one. If every unlocked stage
// is won, it is the one after the stage just played.
std::optional<int> AdventurePostMatch::NextStage() {
  if (EndingIsDue()) return {};
  auto& progress = GetAdventureProgressForCurrentCharacter();
  int next = Character_GlobalInfo::stage_CurrentLevel();
  for (int id = 0; id <= DataStructs::GameLevelDictionary::MAX_LEVEL_ID; id++)
    if (auto& battle = progress.GetGameLevel(id).NormalMode(); battle.IsPlayable && !battle.Passed) next = id;
  if (next > DataStructs::GameLevelDictionary::MAX_LEVEL_ID) return {};
  if (!progress.GetGameLevel(next).NormalMode().IsPlayable) return {};
  return next + 1;
}

bool AdventurePostMatch::ChooseNextStage() {
  const auto next = NextStage();
  if (!next || !DueStory().empty()) return false;
  Character_GlobalInfo::SetStage_CurrentLevel(*next);
  return true;
}

static std::string EndingSeenKey(CharacterNameID fighter) { return "BEAT_BOSS_" + NameOf(fighter); }

bool AdventurePostMatch::EndingIsDue() {
  auto& save = UserDataDictionary::Gamesave();
  const CharacterNameID fighter = Character_GlobalInfo::GetMainPlayer().ID;
  auto& boss = save.GetAdventureProgressByID(fighter).GetGameLevel(DataStructs::GameLevelDictionary::MAX_LEVEL_ID);
  return boss.NormalMode().Passed && !StoredFlag{EndingSeenKey(fighter)};
}

void AdventurePostMatch::MarkEndingSeen() {
  StoredFlag{EndingSeenKey(Character_GlobalInfo::GetMainPlayer().ID)} = true;
}

bool AdventurePostMatch::EndingWasSeen() {
  return std::ranges::any_of(CHARACTER_IDS, [&](auto& one) { return bool(StoredFlag{EndingSeenKey(one.id)}); });
}
