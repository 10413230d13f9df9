// The animations of all fighters: 17 states, each with anticipation, action, overshoot and settling.
// Hats, fins, capes, legs, tails and props follow automatically with a delay.
#pragma once
#include "game/foundation/character_name_id.h"
#include "tools/characters/fighter.h"

struct Movement {
  std::string state;                       // "ATTACK_CHARGE"
  std::function<Pose(double seconds)> at;  // the pose at a time; FramesOf adds the swing of hats, fins and legs
  std::vector<double> frames;              // duration of each frame in seconds
  std::vector<size_t> order;               // the order in which frames are shown, if some repeat
  bool loops = false;
  std::string effect;        // name of an effect in effects.h
  int effectFrom = 0;        // the frame at which the effect starts
  bool holdsEffect = false;  // the effect's last frame stays visible
};

Fighter WithFreeHand(const Fighter& fighter);  // the same fighter with a free hand for bubbles
std::vector<Movement> MovementsOf(const Fighter& inBattle);
// One pose per frame, with the swing of hats, fins, legs and other parts that follow the body.
std::vector<Pose> FramesOf(const Movement& movement, const Fighter& fighter);

// Selects a fighter's idle, throw and victory animations.
enum class Temper { Calm, Lively, Musical, Graceful, Watchful, Restless };
Temper TemperOf(CharacterNameID id);
inline constexpr double breath = 2.4;  // length of the idle animation in seconds
Pose Idle(const Fighter& fighter, double now);

// The poses that a match can end with.
struct ResultPoses {
  Pose won, lost, drawn, inked;
};
ResultPoses ResultPosesOf(const Fighter& inBattle);
