#include "game/economy/event_tournament.h"

#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

std::string EventTournament::GetEnhancerInitKey(Model::BattleEnhancerType type, int level) {
  return DataStructs::Items::GenerateTournamentEnhancerKey(TournamentKey, type, level) + "_init";
}

int EventTournament::GetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int defaultValue) {
  auto& items = UserDataDictionary::Items();
  auto& save = UserDataDictionary::Gamesave();
  if (const auto given = GetEnhancerInitKey(type, level); !save.GetGameSaveFlags(given, false)) {
    items.SetTournamentEnhancerCount(TournamentKey, type, level, 8);
    save.SetGameSaveFlags(given, true);
  }
  return items.GetTournamentEnhancerCount(TournamentKey, type, level, defaultValue);
}

void EventTournament::SetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int count) {
  if (count >= GetTournamentEnhancerCount(type, level)) return;
  UserDataDictionary::Items().SetTournamentEnhancerCount(TournamentKey, type, level, count);
}
