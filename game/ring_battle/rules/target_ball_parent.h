// A shot of the classic battle, from the moment it leaves until its last pop, and what is said about it.
#pragma once
#include "engine/core/event.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/player_message.h"
#include "game/ring_battle/rules/ring_flight.h"

namespace Model {

class RingSide;

// How shots differ by whoever sends them.
struct TargetBallTraits {
  bool scores = false;           // its pops earn points
  bool comesHome = false;        // a colour that hits nothing flies on round the own ring
  bool tells = false;            // its end is news for both players
  bool bridgesTogether = false;  // it jumps to both other rings at once, and pops along both arms in one step
  bool breaksArmour = false;     // as a cannon ball: at the first blow
};
inline constexpr TargetBallTraits TargetBallScript = {.scores = true, .comesHome = true, .tells = true};  // a person's
inline constexpr TargetBallTraits TargetBallVs = {.scores = true, .comesHome = true};  // who sits at another device
inline constexpr TargetBallTraits TargetBallCPU = {.bridgesTogether = true, .breaksArmour = true};
inline constexpr TargetBallTraits TargetBallDemo = {};  // in lessons

struct TargetBall_Parent {
  static constexpr int DAMAGING = 3;  // pops that stun
  enum class State {
    Flying,
    Smashing,  // a cannon ball that breaks bubbles and flies on meanwhile
    Landed,    // not seen any longer; its pops go on
    Gone,
  };

  int number = 0;  // tells it apart from all others of the match
  Player shooter = Player::One;
  int x = -1;  // the side it came from: -1 left, 1 right
  int lane = 0;
  TargetBallTraits traits;
  BubbleTypes fired = BubbleTypes::NA;  // as it left
  BubbleTypes kind = BubbleTypes::NA;   // as it acts: a rainbow takes the colour it meets
  State state = State::Flying;
  bool isForDemo = false;  // only to show the way
  bool bare = false;       // has lost trail and effects
  float age = 0;           // seconds since it left

  bool Seen() const { return state == State::Flying || state == State::Smashing; }
  ShotPlace Place(float ahead = 0) const {  // ahead: seconds since the last step, for smooth drawing
    return PlaceOnWay(lane, x, age + ahead);
  }

  // What becomes of it
  int passed = 0;                                 // marks on its way
  int scoreCounter = 100, incrementCounter = 50;  // points for the next pop, and how much more for each after it
  int currentPops = 0, chainScore = 0;
  int crossCounter = 0;                        // pops at the back of a ring and beside it
  int bridging = 0;                            // bridges it is popping along just now
  bool bridgeLink = false, crossLink = false;  // it jumped to another ring; it took the back of one
  bool pushedNewBubble = false;

  // What it promised when it left, and how that is judged at its end
  bool shouldHavePoppedEnemyBubble = false, shouldHaveSavedOwnBubble = false;
  void SetPredictions(const RingSide& theirs, const RingSide& ours);
  void SendMessage(const Event<PlayerMessage>& to, bool isOwnGrid) const;
};

}  // namespace Model
