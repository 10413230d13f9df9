// How every fighter moves: the 17 states, each with wind-up, snap, overshoot and settling.
// What hangs loose (hats, fins, capes, legs, tails, what the hand holds) follows by itself, a little late.
#pragma once
#include "game/foundation/character_name_id.h"
#include "tools/characters/fighter.h"

struct Movement {
  std::string state;                       // "ATTACK_CHARGE"
  std::function<Pose(double seconds)> at;  // without what hangs loose
  std::vector<double> frames;              // seconds; the key pose is shown longest
  std::vector<size_t> order;               // in which frames are shown, when some come again
  bool loops = false;
  std::string effect;  // its pictures, see effects.h
  int effectFrom = 0;  // frame of the body
  bool holdsEffect = false;
};

Fighter InBattle(const Fighter& fighter);  // one hand free for bubbles
std::vector<Movement> MovementsOf(const Fighter& inBattle);
std::vector<Pose> FramesOf(const Movement& movement, const Fighter& fighter);  // with what hangs loose

enum class Temper { Calm, Lively, Musical, Graceful, Watchful, Restless };  // how they wait, throw and celebrate
Temper TemperOf(CharacterNameID id);
inline constexpr double breath = 2.4;  // seconds; then all that they do while they wait begins again
Pose Idle(const Fighter& fighter, double now);

// How a match leaves them.
struct ResultPoses {
  Pose won, lost, drawn, inked;
};
ResultPoses ResultPosesOf(const Fighter& inBattle);
