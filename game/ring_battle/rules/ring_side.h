// One side of a classic battle: its rings, what it holds, how it fares. Views read it; only the match changes it.
#pragma once
#include <span>

#include "game/battle_model/model/bubble_type_set.h"
#include "game/battle_model/model/match_setup.h"
#include "game/ring_battle/rules/ball_swipe_parent.h"
#include "game/ring_battle/rules/ring_geometry.h"
#include "game/ring_battle/rules/target_ball_parent.h"

namespace Model {

struct RingBubble {
  BubbleTypes kind = BubbleTypes::NA;  // NA: an empty slot
  float angle = 0;                     // where it is seen on its ring: beside its slot while it glides there

  explicit operator bool() const { return kind != BubbleTypes::NA; }

  float from = 0, glided = 0, pace = 0;  // of its glide: where it began, how far it is (0 to 1), and more each step
};

enum class RingHand { Person, Computer, Peer };  // who plays it; a peer is a person at another device

class RingSide {
public:
  Player id = Player::One;
  RingHand hand = RingHand::Person;
  int x = -1;  // stands left (-1) or right (1)

  // Its rings: 0 outer, 1 middle, 2 inner
  std::span<RingBubble> Ring(int ring) { return {&slots[Before(ring)], Size(ring)}; }
  std::span<const RingBubble> Ring(int ring) const { return {&slots[Before(ring)], Size(ring)}; }
  bool Holds(int ring, int slot) const { return slot >= 0 && size_t(slot) < Size(ring) && Ring(ring)[slot]; }
  BubbleTypes KindAt(int ring, int slot) const { return Holds(ring, slot) ? Ring(ring)[slot].kind : BubbleTypes::NA; }
  BubbleTypes FirstOf(int lane) const;  // what a shot into this lane would meet
  BubbleTypeSet EndColours() const;     // at both ends of each ring: they can be popped at once
  std::array<bool, 3> isRingEmpty{};    // once found so, until the board is filled anew
  bool AllEmptied() const { return isRingEmpty[0] && isRingEmpty[1] && isRingEmpty[2]; }
  int BubbleCount() const;
  Vec2 PlaceOf(int ring, int slot) const { return PlaceInRing(x, ring, Ring(ring)[slot].angle); }
  Vec2 Heart() const { return {UniversalX * x, 0}; }  // where its fighter stands

  // What it is about to do
  BallSwipeParent queue;
  int aim = -1;           // the lane the finger shows, or -1
  bool charging = false;  // the fighter winds up: letting go shoots

  // What keeps it from shooting
  bool ready = false;    // its reload icon has been filled for the first time
  float reloadLeft = 0;  // seconds; stands still during a stun
  float stunLeft = 0;    // seconds
  bool byStunner = false;
  float Reloaded() const { return ready ? 1 - reloadLeft / reloadTime : 0; }  // 0 to 1: the icon
  int StunCount() const;  // 10 to 0, under a stunner; otherwise stunLeft itself is shown
  bool CanShoot() const { return ready && reloadLeft <= 0 && stunLeft <= 0; }

  // How good it is
  TargetBallTraits traits = TargetBallScript;  // of its shots
  float reloadTime = 1;                        // seconds
  float strength = 0;                          // seconds of stun for each popped bubble
  int rainbowFrequency = 0;                    // of 20 new bubbles, those that turn into a rainbow
  float secondaryAttackFrequency = 0;          // of 100, those that match the end of a ring
  bool specialBallFlag = false;                // from now on it gets stunners and cannon balls instead of rainbows

  // What it has to show for it
  int score = 0;
  int shots = 0;   // into a ring, and stunners
  int popped = 0;  // of the other side's

  int ballEntry = 0;   // the lane of its last shot
  int BridgeStun = 0;  // that hits on it have crossed since its last stun

private:
  static constexpr size_t Size(int ring) { return size_t(RING_SHAPES[ring].slots); }
  static constexpr size_t Before(int ring) { return ring == 0 ? 0 : Before(ring - 1) + Size(ring - 1); }

  std::array<RingBubble, RING_SLOTS> slots;
};

}  // namespace Model
