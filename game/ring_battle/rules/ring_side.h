// One side of a classic battle: its rings, what it holds, how it fares. Views read it; only the match changes it.
#pragma once
#include <span>

#include "game/battle_model/model/match_setup.h"
#include "game/ring_battle/rules/ring_geometry.h"
#include "game/ring_battle/rules/ring_queue.h"

namespace Model {

struct RingBubble {
  BubbleTypes kind = BubbleTypes::NA;  // NA: an empty slot
  float angle = 0;                     // where it is seen on its ring; not yet at its slot while it glides

  explicit operator bool() const { return kind != BubbleTypes::NA; }
};

enum class RingHand { Person, Computer, Peer };  // who plays it; a peer is a person at another device

class RingSide {
public:
  Player id = Player::One;
  RingHand hand = RingHand::Person;
  int x = -1;       // stands left (-1) or right (1)
  SideSetup setup;  // fighter and levels

  // Its rings: 0 outer, 1 middle, 2 inner
  std::span<RingBubble> Ring(int ring) { return {&slots[size_t(FIRST[size_t(ring)])], Size(ring)}; }
  std::span<const RingBubble> Ring(int ring) const { return {&slots[size_t(FIRST[size_t(ring)])], Size(ring)}; }
  std::array<bool, 3> emptied{};  // rings found empty; they stay closed until the board is filled anew
  int BubbleCount() const;
  bool AllEmptied() const { return emptied[0] && emptied[1] && emptied[2]; }
  Vec2 PlaceOf(int ring, int slot) const { return PlaceInRing(x, ring, Ring(ring)[size_t(slot)].angle); }
  Vec2 Heart() const { return {RING_HEART * static_cast<float>(x), 0}; }  // where its fighter stands

  // What it is about to do
  RingQueue queue;
  int aim = -1;           // the lane the finger shows, or -1
  bool charging = false;  // the fighter winds up: letting go shoots

  // What keeps it from shooting
  bool ready = false;                    // its reload icon has been filled for the first time
  float reloadLeft = 0, reloadTime = 0;  // seconds
  float stunLeft = 0;                    // seconds
  bool byStunner = false;                // counts from 10 to 0; otherwise the seconds are shown
  float Reloaded() const { return reloadTime > 0 ? 1 - reloadLeft / reloadTime : 1; }  // 0 to 1: the icon
  int StunCount() const;                                                               // 10 to 0, under a stunner
  bool CanShoot() const { return ready && reloadLeft <= 0 && stunLeft <= 0; }

  // What it has to show for it
  int score = 0;
  int shots = 0;             // into a ring, and stunners
  int popped = 0;            // of the other side's
  int chains = 0, best = 0;  // shots that popped three and more, and the most that one popped
  bool usedSpecial = false;

private:
  static constexpr std::array<int, 3> FIRST = {0, 17, 30};
  static constexpr size_t Size(int ring) { return static_cast<size_t>(RING_SHAPES[static_cast<size_t>(ring)].slots); }

  std::array<RingBubble, RING_SLOTS> slots;
};

}  // namespace Model
