// Everything that a classic battle announces. Each event comes after the match has changed.
#pragma once
#include "engine/core/event.h"
#include "game/battle_model/model/player_message.h"
#include "game/ring_battle/rules/ball_swipe_parent.h"
#include "game/ring_battle/rules/target_ball_parent.h"

namespace Model {

enum class RingPhase {
  Waiting,  // until Begin
  Filling,  // the bubbles slide into their rings
  Opening,  // the rings stand; whoever wants to shows a banner
  Playing,  // both may shoot and the clock runs
  Over,     // with a result
};

struct RingPop {
  Player owner;  // whose ring it was
  int ring, slot;
  BubbleTypes kind;
  Vec2 at;
  int points = 0;       // for whoever shot; below 0 in the own ring
  bool linked = false;  // at the back of a ring, where pops jump across
  int shot = 0;         // its number; 0: nobody shot
};

struct RingStun {
  Player who;
  float seconds;  // from now on
  bool byStunner;
};

class RingEvents {
public:
  Event<const TargetBall_Parent&> OnShot;
  Event<const TargetBall_Parent&> OnEntered;  // is about to meet the other ring
  // In the air, in the trash, or where it met a bubble: there it is seen no more.
  Event<const TargetBall_Parent&, Vec2> OnBurst;

  Event<const RingPop&> OnPop;
  Event<Player> OnClosing;  // bubbles glide to the back of this side's rings

  Event<Player, int> OnDamage;  // whose bubbles popped, and how many: enough to stun
  Event<RingStun> OnStun;
  Event<Player, QueueMove> OnQueue;
  Event<Player, BubbleTypes, int> OnStock;  // a special bubble was paid for (-1) or came back (1)
  Event<PlayerMessage> OnMessage;           // combos and techniques

  Event<Player, int, Vec2> OnBonus;  // points for all of a chain, and where they are shown
};

}  // namespace Model
