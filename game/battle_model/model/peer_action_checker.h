// Checks that an opponent on another device plays by the rules: that they hold the bubbles they shoot, had time to
// reload, and have the meter for a super. All of it is computed here, never taken from their messages. Messages
// arrive late in both directions, so an action is valid if it was possible at any moment of the last seconds. Meter
// that was used too early is deducted later.
#pragma once
#include <array>

#include "game/battle_model/model/bubble_type_set.h"

namespace Model {

class Model_Player;
enum class BubbleTypes;

struct DrawChances {           // determine a side's next bubble
  float rainbow = 0;           // chance of a Rainbow
  float fitting = 0;           // chance of a kind in `ends`
  BubbleTypeSet ends, others;  // kinds at the ends of the opponent's rings, and kinds found only behind them
  bool operator==(const DrawChances&) const = default;
};

class PeerActionChecker {
public:
  struct Tolerance {     // tolerances for honest players with bad connections
    float ringsAge;      // seconds: age of the rings that their draws were based on
    float stunNotice;    // seconds until they must know that they are stunned
    float early;         // seconds that a bubble may be loaded earlier there than here
    float reloadsAhead;  // seconds that all their reloads together may be ahead
    float meter;         // how much fuller their meter may be there
    int lostShots;       // number of draws without a shot that arrived: a lost connection loses shots
  };

  void Start(const Model_Player& peer);  // call once they have their first bubbles
  bool IsActive() const { return latest >= 0; }
  void Update(const Model_Player& peer);  // call each step

  // False: impossible. `kept` is the other bubble they hold, `drawn` the number of bubbles drawn so far; 0: not sent.
  bool AllowsShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int drawn);
  bool AllowsSuper(const Model_Player& peer, BubbleTypes super) const;  // the meter is charged at the shot
  bool AllowsSuperShot(Model_Player& peer);
  bool AllowsStunBreak(Model_Player& peer);
  void AddBubble(BubbleTypes bubble);  // for a bubble that wasn't drawn
  float RepayMeter(float meter);       // returns what remains after repaying `meterDebt`

private:
  struct Situation {  // the state that decides what is possible
    DrawChances chances;
    int behind;  // how many bubbles fewer than their opponent they have
    bool mayBreakStun;
    bool operator==(const Situation&) const = default;
  };
  struct Moment {
    Situation situation;
    float until;
  };
  struct HeldBubble {
    BubbleTypeSet kinds;  // the kinds it can be
    int draw = 0;         // number of the draw; 0: not drawn from DrawSeed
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
  std::array<HeldBubble, 4> bubbles{};  // bubbles they may hold, the latest first
  int bubbleCount = 0;                  // number of entries in `bubbles`
  int draws = 0;                        // number of bubbles drawn so far
  int lostShots = 0;                    // number of draws without a shot that arrived
  int acceptedEarlyShots = 0;           // number of early shots that were accepted
  int earlyShots = 0;                   // number of all early shots
  float blockedUntil = 0;               // no shots before this time, after too many early ones
  float now = 0;                        // match time
  float reloadTime = 0;                 // match time in which they could reload
  float loadedAt = 0;                   // match time when the next shot is loaded, unless they are stunned
  float stunnedSince = 0;
  float meterDebt = 0;  // meter that was used early and isn't repaid yet
};

}  // namespace Model
