// What a player loses by leaving a ranked match: as much as by a defeat.
#pragma once
#include <string>

#include "game/player_data/player_rank.h"

struct MatchPenalty {
  struct Loss {
    int due = 0, taken = 0;  // `taken` may be less than `due`, because points never fall below 0
  };
  Loss battlePoints, playerPoints;
  PlayerRank rankNow{};
  bool rankLost = false;
  std::string stake;  // a text for the player; "" without a stake

  static MatchPenalty Charge();  // takes the penalty from the player's record
};
