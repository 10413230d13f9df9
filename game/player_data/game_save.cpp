#include "game/player_data/game_save.h"

#include "game/foundation/character_global_info.h"
#include "game/player_data/achievement_info.h"
#include "game/player_data/character_data.h"
#include "game/player_data/stored_date.h"
#include "game/player_data/unsaved_changes.h"
#include "game/player_data/user_data_dictionary.h"
#include "services/games/game_services.h"

namespace DataStructs {

Moment GameSave::BPAmplifierExpireDate() const { return ReadDate(BpAmplifierExpiryTime).value_or(DeviceTime()); }
void GameSave::SetBPAmplifierExpireDate(Moment moment) { BpAmplifierExpiryTime = WriteDate(moment); }

int GameSave::LastInGameDaySinceSignUp() const {
  auto from = ReadDate(SignUpDate), to = ReadDate(LastInGameTime);
  return from && to ? WholeDays(*from, *to) : 0;
}

bool GameSave::GetCurrentCharacterUsed() const { return GetCharacterUsed(Character_GlobalInfo::GetMainPlayer().ID); }
void GameSave::SetCurrentCharacterUsed(bool used) { SetCharacterUsed(Character_GlobalInfo::GetMainPlayer().ID, used); }

bool GameSave::IsAchievementUnlocked(AchievementIds id) const { return GetAchievementProgress(NameOf(id), 0) == 100; }

void GameSave::SetAchievementProcess(AchievementIds id, int process) {
  process = std::clamp(process, 0, 100);
  const bool earned = process == 100 && !IsAchievementUnlocked(id);
  {
    const UnsavedChanges::Receipt once;
    SetAchievementProgress(NameOf(id), process);
    if (auto& reward = AchievementInfo::Get(id).reward; earned && reward.quantity > 0) reward.AssignRewards();
  }
  if (earned) showAchievement(id);
  GameServices::ReportProgress(AchievementInfo::GetSocialAchievementId(id), float(process));
  UnlockLastAchievement();
}

// The last achievement is unlocked when all others are, except TEST_ACHIEVEMENT, which nobody can earn.
void GameSave::UnlockLastAchievement() {
  constexpr auto last = AchievementIds::ULTIMATE_KRAKEN;
  const auto others = long(NamesOf(last).all.size()) - 2;
  const auto unlocked = std::ranges::count(achievementProgress.All(), 100, [](auto& entry) { return entry.second; });
  if (unlocked >= others && !IsAchievementUnlocked(last)) UnlockAchievement(last);
}

AdventureProgress& GameSave::GetAdventureProgressForCurrentCharacter() {
  return GetAdventureProgressByID(Character_GlobalInfo::GetMainPlayer().ID);
}

std::vector<AdventureProgress*> GameSave::GetAllAdventureSaves() {
  std::vector<AdventureProgress*> all;
  for (auto& save : adventureProgress.All()) all.push_back(save.get());
  return all;
}

int GameSave::GetTotalInkProgress() {
  int all = 0;
  for (auto save : GetAllAdventureSaves())
    if (save->HasWonInk()) all += save->TotalInk();
  return all;
}

int GameSave::BestStageScore() {
  int best = 0;
  for (auto save : GetAllAdventureSaves())
    for (auto level : save->GetAllLevels())
      for (auto mode : level->GetAllModes()) best = std::max(best, int(mode->Highscore));
  return best;
}

int GameSave::GetTotalStars() {
  int stars = 0;
  for (auto save : GetAllAdventureSaves()) stars += save->TotalStars();
  return stars;
}

std::vector<int> GameSave::PassedLevels(const std::vector<AdventureProgress*>& saves, AdvGameMode mode) {
  std::vector<int> levels;
  for (auto save : saves)
    for (auto level : save->GetAllLevels())
      if (level->GetGameModeByAdvGameModeID(mode).Passed &&
          std::find(levels.begin(), levels.end(), level->LevelId()) == levels.end())
        levels.push_back(level->LevelId());
  return levels;
}

std::vector<int> GameSave::GetUniqueGameModePlayed(AdvGameMode mode) {
  return PassedLevels(GetAllAdventureSaves(), mode);
}

std::vector<int> GameSave::GetUniqueGameModePlayed(AdvGameMode mode, CharacterClan clan) {
  std::vector<AdventureProgress*> saves;
  for (auto data : CharacterDataManager::FindAll([clan](auto& one) { return one.clan() == clan; }))
    saves.push_back(&GetAdventureProgress(data->characterId));
  return PassedLevels(saves, mode);
}

}  // namespace DataStructs

DataStructs::AdventureProgress& GetAdventureProgressForCurrentCharacter() {
  return UserDataDictionary::Gamesave().GetAdventureProgressForCurrentCharacter();
}

bool IsAchievementUnlocked(AchievementIds id) { return UserDataDictionary::Gamesave().IsAchievementUnlocked(id); }
void UnlockAchievement(AchievementIds id) { UserDataDictionary::Gamesave().UnlockAchievement(id); }
