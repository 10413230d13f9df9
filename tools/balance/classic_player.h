// Simulates a human player in the classic battle, who chooses the best lane and sometimes makes a mistake.
#pragma once
#include "game/battle_model/model/match_random.h"
#include "game/ring_battle/rules/ring_match.h"
#include "tools/balance/simulated_player.h"

class SimulatedClassicPlayer {
public:
  SimulatedClassicPlayer(Model::Player side, const HumanSkill& skill, int seed)
      : side(side), skill(skill), random(seed) {}
  void Step(Model::RingMatch& match);

private:
  Model::Player side;
  HumanSkill skill;
  Model::MatchRandom random;
  float thinkingTime = 0, aimingTime = 0;
  int lane = -1;  // the lane aimed at; -1: not aiming
};

bool IsRunning(const Model::RingMatch& match);  // false when the match is over or has lasted half an hour
