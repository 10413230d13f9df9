// Writes a classic battle down: the set-up, what was asked of it before each step, and checksums. Playing it again
// gives the same match, so one file serves as bug report, test and benchmark.
#pragma once
#include <string>
#include <vector>

#include "game/battle_model/model/game_result.h"
#include "game/ring_battle/rules/ring_setup.h"

namespace Model {

class RingMatch;

struct RingRecording {
  struct Entry {
    int step;  // before this one
    Player who;
    RingIntent intent;
  };
  struct Sum {
    int step;  // after this one
    uint64_t sum;
  };
  RingSetup setup;
  std::vector<Entry> entries;
  std::vector<Sum> sums;

  std::string ToText() const;
  static RingRecording FromText(const std::string& text);  // throws std::runtime_error with the line at fault
  std::string Replay() const;                              // where the match first went another way, or empty
};

uint64_t Checksum(const RingMatch& match);  // of all that decides how it goes on

class RingRecorder {  // set it as the match's recorder before it begins
public:
  explicit RingRecorder(const RingSetup& setup) { recording.setup = setup; }
  void Asked(const RingMatch& match, Player who, const RingIntent& intent);
  void AfterStep(const RingMatch& match);

  RingRecording recording;
};

}  // namespace Model
