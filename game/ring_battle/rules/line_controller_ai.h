// The computer opponent of the classic battle. Plays one side through the same intents as a person's finger: it looks
// for a lane whose first bubble has its colour, takes its time to aim, and shoots.
#pragma once
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/game_result.h"
#include "game/battle_model/model/match_random.h"

namespace Model {

class RingMatch;
class RingSide;

class LineControllerAI {
public:
  LineControllerAI(Player side, float aimTime, bool spares = false, int seed = 0)
      : side(side), aimTime(aimTime), spares(spares), random(uint64_t(seed) + 0xC0) {}

  void CPUAI(RingMatch& match);  // before each step of the match

private:
  void CPUAttack(RingMatch& match, const RingSide& own, const RingSide& other);
  int CalculateBallEntry(BubbleTypes kind, const RingSide& target);  // 0: none

  Player side;
  float aimTime;
  bool spares;  // holds its fire when few bubbles are left
  MatchRandom random;
  float aiming = 0;
  int switchedFor = 0;  // the lane that the bubble it has just switched to is meant for
};

}  // namespace Model
