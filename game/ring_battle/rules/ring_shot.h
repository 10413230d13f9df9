// A shot of the classic battle, from the moment it leaves until its last pop.
#pragma once
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/game_result.h"
#include "game/ring_battle/rules/ring_flight.h"

namespace Model {

struct RingShot {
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
  BubbleTypes fired = BubbleTypes::NA;  // as it left
  BubbleTypes kind = BubbleTypes::NA;   // as it acts: a rainbow takes the colour it meets
  State state = State::Flying;
  bool shown = false;  // only to show the way
  bool bare = false;   // has lost trail and effects
  float age = 0;       // seconds since it left

  bool Seen() const { return state == State::Flying || state == State::Smashing; }
  ShotPlace Place(float ahead = 0) const {  // ahead: seconds since the last step, for smooth drawing
    return PlaceOnWay(lane, x, age + ahead);
  }

  // What becomes of it
  int passed = 0;              // marks on its way
  int price = 100, rise = 50;  // points for the next pop, and how much more for each after it
  int pops = 0, points = 0;
  int crossed = 0;                             // pops at the back of a ring and beside it
  int bridging = 0;                            // bridges it is popping along just now
  bool bridgeLink = false, crossLink = false;  // it jumped to another ring; it took the back of one
  bool attached = false;
  bool shouldPop = false, shouldSave = false;  // what it promised when it left
};

}  // namespace Model
