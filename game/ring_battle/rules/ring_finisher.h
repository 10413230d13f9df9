// The finisher: whoever has won with enough bubbles left throws them all at the loser, as ink, one for each tap.
#pragma once
#include <vector>

#include "game/battle_model/model/game_result.h"
#include "game/ring_battle/rules/ring_geometry.h"

namespace Model {

struct RingFinisher {
  enum class Stage {
    None,
    Announced,  // "not over yet": the winner charges
    Gathering,  // the bubbles turn to ink and fly together behind the winner, for 0.9 seconds
    Ready,      // "ink him up"
    Go,         // "splat"
    Throwing,   // ten seconds
    Thrown,     // the last ones land; with none left the loser is covered
    Bonus,      // points for the time left
    Leftovers,  // what wasn't thrown pops
  };
  struct Ink {
    int ring, slot;  // where it rested as a bubble
  };
  static constexpr float FLIGHT = 0.5f;  // seconds from a throw to its hit

  Stage stage = Stage::None;
  Player winner = Player::One;
  std::vector<Ink> ink;  // thrown from the last one to the first
  int left = 0;          // not yet thrown
  float timeLeft = 10;
  int lastThrow = 0;  // step: one for each
  int Thrown() const { return static_cast<int>(ink.size()) - left; }

  static Vec2 GatherPlace(int x, int ring);  // of a winner who stands at x (-1 left, 1 right)
};

}  // namespace Model
