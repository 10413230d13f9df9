// The finisher: whoever has won with enough bubbles left throws them all at the loser, as ink, one for each tap.
#pragma once
#include <vector>

#include "game/battle_model/model/game_result.h"

namespace Model {

struct RingFinisher {
  enum class Stage {
    None,
    Announced,  // "not over yet": the winner charges
    Gathering,  // the bubbles turn black and fly together before the winner
    Ready,      // they drift; "ink him up"
    Go,         // "splat!"
    Throwing,   // ten seconds
    Thrown,     // the last throws land
    Bonus,      // points for the time left
    Leftovers,  // what wasn't thrown pops
    Over,
  };
  struct Ink {
    int ring, slot;  // where the bubble stood
  };

  Stage stage = Stage::None;
  Player winner = Player::One;
  std::vector<Ink> ink;  // thrown from the last one to the first
  int left = 0;          // not yet thrown
  float timeLeft = 10;
  bool AllThrown() const { return left == 0; }
  int Thrown() const { return static_cast<int>(ink.size()) - left; }
};

}  // namespace Model
