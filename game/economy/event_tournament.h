// A tournament gives each player battle enhancers of its own, eight of every kind and level, which can only be used up.
#pragma once
#include "game/economy/battle_enhancer_item.h"

class EventTournament {
public:
  static constexpr const char* TournamentKey = "EventTournament1";

  static std::string GetEnhancerInitKey(Model::BattleEnhancerType type, int level);
  static int GetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int defaultValue = 0);
  static void SetTournamentEnhancerCount(Model::BattleEnhancerType type, int level, int count);
};
