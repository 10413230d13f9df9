// What a player loses by leaving a ranked match: the same as by a defeat.
#pragma once
#include <string>

#include "game/player_data/player_rank.h"

struct MatchPenalty {
  struct Loss {
    int due = 0, taken = 0;  // neither kind of points falls below 0
  };
  Loss battlePoints, playerPoints;
  PlayerRank rankNow{};
  bool rankLost = false;
  std::string stake;  // a text; "": there was none

  static MatchPenalty Charge();  // takes it from the player's record
};
