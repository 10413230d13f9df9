// Simulates a human player, who chooses the best lane and sometimes makes a mistake.
#pragma once
#include "game/battle_model/model/model_core.h"

struct HumanSkill {
  std::string_view name;
  float thinkTime;       // seconds of thinking before each move
  int mistakePercent;    // per cent of moves in a random direction
  float inkTapInterval;  // seconds between two taps in the finisher
};
inline constexpr std::array HUMAN_SKILLS = {HumanSkill{"beginner", 1.2f, 15, 0.28f},
                                            HumanSkill{"regular", 0.6f, 8, 0.19f},
                                            HumanSkill{"expert", 0.24f, 2, 0.14f}};

inline constexpr float SWIPE_TIME = 0.2f;  // seconds from the finger's touch to its release

class SimulatedPlayer {
public:
  void Control(Model::Model_Core& match, Model::Player side, const HumanSkill& skill);
  void Step(float deltaTime);

private:
  void Move();
  // Returns the best target for this bubble, and how many bubbles the shot pops.
  std::pair<Model::AimTarget, int> BestShot(Model::BubbleTypes bubble) const;

  Model::Model_Core* model = nullptr;
  Model::Model_Player* player = nullptr;
  HumanSkill skill = HUMAN_SKILLS[1];
  Model::MatchRandom random;
  float thinkingTime = 0, aimingTime = 0;
  Model::AimTarget aim = Model::AimTarget::NA;  // the target aimed at; NA: not aiming
};
