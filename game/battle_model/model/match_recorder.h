// Writes a match down from its first moment of play to its last point: the set-up, what was asked of each side before
// each step, and checksums.
// Playing the recording again gives the same match, so one file serves as bug report, test and benchmark.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/battle_model/model/match_setup.h"
#include "game/battle_model/model/peer_action.h"
#include "game/battle_model/model/running_sum.h"

namespace Model {

// All that players, computers and screens may write on a side between two steps.
struct SideRequest {
  int aimTarget, tryAimAt, loaded, spare, enhancerType, enhancerLevel, flags;
  bool operator==(const SideRequest&) const = default;
  static SideRequest Of(const Model_Player& player);
  void WriteTo(Model_Player& player) const;
};

struct MatchRecording {
  struct Entry {
    int step;
    enum class Kind { One, Two, Peer, Sum } kind;  // a request to a side, an opponent's action, or a checksum
    SideRequest request{};
    int repeats = 1;  // the same request again before each of the following steps
    PeerAction action{};
    uint64_t sum = 0;  // over all steps so far: requests hide what the rules did to the bubbles held
  };
  MatchSetup setup;
  float deltaTime = 0.02f;
  int steps = 0;
  std::vector<Entry> entries;

  std::string ToText() const;
  static MatchRecording FromText(const std::string& text);  // throws std::runtime_error with the line at fault
  // Plays it; the answer says where the match first went another way, or is empty.
  std::string Replay(Model_Core& model) const;
};

uint64_t Checksum(const Model_Core& model);  // of the score and all that decides how the match goes on

class Match_Recorder {  // set it as the model's recorder before the first step
public:
  explicit Match_Recorder(const MatchSetup& setup) { recording.setup = setup; }
  void BeforeStep(const Model_Core& model);
  void AfterStep(const Model_Core& model);
  void Received(const PeerAction& action);

  MatchRecording recording;

private:
  void Note(MatchRecording::Entry::Kind side, const Model_Player& player, std::optional<SideRequest>& left);

  bool running = false;
  RunningSum sums;
  std::optional<SideRequest> leftOne, leftTwo;  // as the last step left them
};

}  // namespace Model
