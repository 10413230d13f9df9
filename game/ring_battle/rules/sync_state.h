// Keeps the boards of two devices alike: once a second the host writes its own down, and the other device mends what
// has differed twice in a row. A bubble in flight or just popped is so never torn out of the other board. Only shots
// that met on a slow line make a difference, so what mends bring the host is little; a host who wants more isn't
// believed.
#pragma once
#include <string>
#include <vector>

#include "engine/core/clock.h"
#include "game/ring_battle/rules/ring_side.h"

namespace Model {

class RingMatch;

class SyncState {
public:
  struct Place {
    float x = 0, y = 0, z = 0;
  };
  struct SyncBallData {
    int t = -1;  // 0 to 5 a colour, 6 armour, -1 an empty slot; cracked armour is -1 as well, but has a place
    Place v;     // as if whoever writes stood on the left
  };
  using Ring = std::vector<SyncBallData>;
  struct Board {
    float CountdownTime = 0;
    Ring outerRingBalls, middleRingBalls, innerRingBalls;                    // the rings the writer shoots at
    Ring playerOuterRingBalls, playerMiddleRingBalls, playerInnerRingBalls;  // and their own
  };

  static std::string SendStringState(const RingMatch& match);
  void ReceiveStringState(RingMatch& match, const std::string& text);  // what can't be is logged and left out
  void MendAll(RingMatch& match) { Mend(match, 0); }                   // once no other board will come
  void ResetMismatchCounts() { differs = {}; }

private:
  void Mend(RingMatch& match, int after);  // steps
  bool Grant(const RingMatch& match, int hits);
  bool ClockCanBe(const RingMatch& match, float clock) const;

  Board told;                                            // the latest
  std::array<std::array<int, RING_SLOTS>, 2> differs{};  // by side: the step since when, or 0
  int granted = 0;                                       // hits that mends have spared the host, and recoloured bubbles
  double began = now.real;
};

}  // namespace Model
