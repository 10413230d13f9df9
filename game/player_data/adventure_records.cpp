#include "game/player_data/adventure_records.h"

#include <numeric>

#include "game/foundation/character_global_info.h"
#include "game/player_data/adventure_level_data.h"

namespace DataStructs {
namespace {

template <class T> std::vector<T*> Pointers(const std::vector<std::unique_ptr<T>>& children) {
  std::vector<T*> all;
  for (auto& child : children) all.push_back(child.get());
  return all;
}

}  // namespace

void AdventureGameModeDictionary::LoadDefault() {
  children.clear();
  for (auto mode : {AdvGameMode::BATTLE, AdvGameMode::PUZZLE, AdvGameMode::EX_BATTLE}) Get(mode);
}

AdventureGameMode& AdventureGameModeDictionary::Get(AdvGameMode mode) {
  return FindOrCreate(std::string(mode == AdvGameMode::PUZZLE      ? AdventureGameMode::PUZZLE_MODE_KEY
                                  : mode == AdvGameMode::EX_BATTLE ? AdventureGameMode::EXBATTLE_MODE_KEY
                                                                   : AdventureGameMode::NORMAL_MODE_KEY));
}

AdventureGameMode& AdventureGameModeDictionary::Get(GameMode mode) {
  switch (mode) {
    case GameMode::ADVENTURE_NORMAL:
    case GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION: return Get(AdvGameMode::BATTLE);
    case GameMode::ADVENTURE_PUZZLE: return Get(AdvGameMode::PUZZLE);
    case GameMode::ADVENTURE_EXTREME: return Get(AdvGameMode::EX_BATTLE);
    default:
      throw std::invalid_argument("AdventureGameModeDictionary.Get Fail: " + NameOf(mode) + " is not supportted.");
  }
}

std::vector<AdventureGameMode*> GameLevel::GetAllModes() { return Pointers(mode.All()); }

int GameLevel::TotalStars() { return NormalMode().Stars + PuzzleMode().Stars + ExBattleMode().Stars; }

void GameLevel::UpdateRecordsByScore(GameMode which, int score) {
  auto& record = mode.Get(which);
  Character_GlobalInfo::prevHighScore = *record.Highscore;
  record.Highscore = std::max(*record.Highscore, score);
  record.Stars = std::max(*record.Stars, AdventureLevelDataCollection::GetCurrentStarsByScore(score));
}

void GameLevelDictionary::LoadDefault() {
  children.clear();
  for (int id = MIN_LEVEL_ID; id <= MAX_LEVEL_ID; id++) Get(id);
}

GameLevel& GameLevelDictionary::Get(int level) {
  if (level < MIN_LEVEL_ID || level > MAX_LEVEL_ID)
    throw std::out_of_range("GetGameLevel Fail: Level Id must between 0 and 11.");
  return FindOrCreate(level);
}

GameLevel& AdventureProgress::GetCurrentLevelData() {
  return level.Get(Character_GlobalInfo::stage_CurrentLevel() - 1);
}

GameLevel* AdventureProgress::GetNextLevelData() {
  int next = Character_GlobalInfo::stage_CurrentLevel();
  return next > GameLevelDictionary::MAX_LEVEL_ID ? nullptr : &level.Get(next);
}

std::vector<GameLevel*> AdventureProgress::GetAllLevels() { return Pointers(level.All()); }

int AdventureProgress::GetPassedLevelCount(AdvGameMode mode) {
  auto levels = GetAllLevels();
  return int(std::count_if(levels.begin(), levels.end(),
                           [&](auto one) -> bool { return one->GetGameModeByAdvGameModeID(mode).Passed; }));
}

float AdventureProgress::GetPassedLevelProgress(AdvGameMode mode) {
  return float(GetPassedLevelCount(mode)) / (mode == AdvGameMode::PUZZLE ? 11 : 12);
}

int AdventureProgress::TotalStars() {
  int stars = 0;
  for (auto one : GetAllLevels()) stars += one->TotalStars();
  return stars;
}

int AdventureProgress::TotalInk() {
  int ink = 0;
  for (auto one : GetAllLevels()) ink += one->InkPercentage;
  return ink;
}

bool AdventureProgress::HasWonInk() { return TotalInk() > std::accumulate(INITIAL_INK.begin(), INITIAL_INK.end(), 0); }

void AdventureProgress::UnlockFirstStage() {
  auto& first = level.Get(0).NormalMode();
  if (!first.IsPlayable) first.IsPlayable = true;
  for (int id = 0; int least : INITIAL_INK) {
    auto& ink = level.Get(id++).InkPercentage;
    if (ink < least) ink = least;
  }
}

}  // namespace DataStructs
