// In a tournament, each player gets a separate stock of battle enhancers: eight of every kind and level, with no
// refills.
#pragma once
#include "game/economy/boosts/battle_enhancer_item.h"

class EventTournament {
public:
  static constexpr const char* TournamentKey = "EventTournament1";

  static std::string GetEnhancerInitKey(Model::BattleEnhancerType type, int level);
  static int GetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int defaultValue = 0);
  static void SetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int count);
};
