#include "game/economy/boosts/event_tournament.h"

#include "game/player_data/items.h"
#include "game/player_data/once.h"
#include "game/player_data/user_data_dictionary.h"

std::string EventTournament::GetEnhancerInitKey(Model::BattleEnhancerType type, int level) {
  return DataStructs::Items::GenerateTournamentEnhancerKey(TournamentKey, type, level) + "_init";
}

int EventTournament::GetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int defaultValue) {
  auto& items = UserDataDictionary::Items();
  if (const StoredFlag given{GetEnhancerInitKey(type, level)}; !given) {
    items.SetTournamentEnhancerCount(TournamentKey, type, level, 8);
    given = true;
  }
  return items.GetTournamentEnhancerCount(TournamentKey, type, level, defaultValue);
}

void EventTournament::SetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int count) {
  if (count >= GetTournamentEnhancerCount(type, level)) return;
  UserDataDictionary::Items().SetTournamentEnhancerCount(TournamentKey, type, level, count);
}
