// Checks that an opponent on another device (the peer) plays by the rules: that they hold the bubbles they shoot, had
// time to reload, and have the meter for a super. All of this is computed here, never taken from the peer's messages.
// Messages arrive late in both directions, so an action is valid if it was possible at any moment of the last seconds.
// If the peer uses meter that is only full on their device, the missing part is deducted from what they gain later.
#pragma once
#include <array>

#include "game/battle_model/model/bubble_type_set.h"

namespace Model {

class Model_Player;
enum class BubbleTypes;

struct DrawChances {           // the chances for a player's next bubble
  float rainbow = 0;           // chance of a Rainbow
  float fitting = 0;           // chance of a kind in `ends`, which can pop at once
  BubbleTypeSet ends, others;  // kinds at the ends of the opponent's rings, and the rings' other kinds
  bool operator==(const DrawChances&) const = default;
};

class PeerActionChecker {
public:
  struct Tolerance {     // tolerances for honest players with bad connections
    float ringsAge;      // seconds by which the rings may be out of date when the peer's device chooses a bubble
    float stunNotice;    // seconds until the peer must know of a stun
    float early;         // seconds by which a shot may come too early
    float reloadsAhead;  // seconds by which all reloads of the match together may be too short
    float meter;         // how much fuller the meter may be on the peer's device
    int lostShots;       // number of shots in a match that may be lost on the way
  };

  void Start(const Model_Player& peer);  // call once the peer has the first two bubbles
  bool IsActive() const { return latest >= 0; }
  void Update(const Model_Player& peer);  // call each step

  // The Allows... functions return false for impossible actions. `kept` is the bubble that the peer holds besides
  // `shot`, `drawn` the number of new bubbles that the peer has got in the match; 0: not sent.
  bool AllowsShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int drawn);
  // AllowsSuper is for loading a super, AllowsSuperShot for shooting it, which empties the meter.
  bool AllowsSuper(const Model_Player& peer, BubbleTypes super) const;
  bool AllowsSuperShot(Model_Player& peer);
  bool AllowsStunBreak(Model_Player& peer);
  void AddBubble(BubbleTypes bubble);  // for a bubble that wasn't chosen at random, such as a super
  float RepayMeter(float meter);       // call with each gain; returns what is left of it after paying `meterDebt`

private:
  struct Situation {  // what the peer's possible actions depend on
    DrawChances chances;
    int behind;  // how many more bubbles the peer's opponent has left
    bool mayBreakStun;
    bool operator==(const Situation&) const = default;
  };
  struct Moment {
    Situation situation;
    float until;
  };
  struct HeldBubble {
    BubbleTypeSet kinds;  // the kinds that this bubble can be
    int draw = 0;         // its number among the peer's new bubbles; 0: not computed from DrawSeed
    float since = 0;
  };
  static Situation CurrentSituation(const Model_Player& peer);
  void RecordSituation(const Model_Player& peer);
  bool IsRecent(const Moment& was) const { return was.until >= now - tolerance.ringsAge; }
  bool WasRecently(auto&& condition) const;  // true if `condition` was met at any recent moment
  bool AllowsTiming(const Model_Player& peer, int shots);
  void DrawBubble(const Model_Player& peer);
  void PushBubble(const HeldBubble& bubble);
  bool TakeBubble(BubbleTypes shot, BubbleTypes kept);
  bool LendMeter(Model_Player& peer, float meter);

  Tolerance tolerance{};
  std::array<Moment, 32> moments{};     // a ring buffer
  int latest = -1;                      // index in `moments`; -1: not started
  std::array<HeldBubble, 4> bubbles{};  // bubbles that the peer may hold, the latest first
  int bubbleCount = 0;                  // number of entries in `bubbles`
  int draws = 0;                        // number of new bubbles so far
  int lostShots = 0;                    // number of shots lost on the way
  int acceptedEarlyShots = 0;           // number of early shots that were accepted
  int earlyShots = 0;                   // number of all early shots
  float blockedUntil = 0;               // no shots before this time, after too many early ones
  float now = 0;                        // match time
  float reloadTime = 0;                 // seconds of the match in which the peer could reload
  float loadedAt = 0;                   // match time when the next shot is loaded, unless a stun delays it
  float stunnedSince = 0;
  float meterDebt = 0;  // meter that was used early and isn't repaid yet
};

}  // namespace Model
