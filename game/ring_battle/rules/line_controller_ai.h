// The bot of the classic battle. It plays one side with the same intents as a person: looks for a lane
// where its bubble pops something, aims for a while, and shoots.
#pragma once
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/game_result.h"
#include "game/battle_model/model/match_random.h"

namespace Model {

class RingMatch;
class RingSide;

class LineControllerAI {
public:
  LineControllerAI(Player side, float aimTime, bool holdsFire = false, int seed = 0)
      : side(side), aimTime(aimTime), holdsFire(holdsFire), random(uint64_t(seed) + 0xC0) {}

  void CPUAI(RingMatch& match);  // call before each step of the match

private:
  void CPUAttack(RingMatch& match, const RingSide& own, const RingSide& other);
  // The lane where this bubble pops something; 0: none.
  int CalculateBallEntry(BubbleTypes kind, const RingSide& target);

  Player side;
  float aimTime;
  bool holdsFire;  // stops shooting when the opponent has few bubbles left
  MatchRandom random;
  float aiming = 0;
  int switchedForLane = 0;  // the lane for which it has just switched bubbles; 0: none
};

}  // namespace Model
