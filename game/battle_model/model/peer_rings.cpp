#include "game/battle_model/model/peer_rings.h"

#include "engine/core/log.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/peer_action.h"

namespace Model {

// Now and then a shot that popped bubbles here came too late for them there. Honest matches stay below this.
static int MostAdded(const Model_Core& model) { return 2 + model.Player1.ScoreCard.bubblesFired / 2; }

bool Peer_Rings::PutRight(Model_Core& model, const Kinds& told, bool atEnd) {
  const auto& rings = model.Player2.Rings;
  for (size_t ring = 0; ring < 3; ++ring) {
    if (told[ring].size() != rings[ring].size()) return false;
  }
  struct Correction {
    int growth;  // the least comes first: a bubble that moved leaves its old place before it stands in the new one
    size_t ring, slot;
    auto operator<=>(const Correction&) const = default;
  };
  std::vector<Correction> corrections;
  for (size_t ring = 0; ring < 3; ++ring) {
    timesWrong[ring].resize(told[ring].size());
    for (size_t slot = 0; slot < told[ring].size(); ++slot) {
      const BubbleTypes here = rings[ring][slot].BubbleType, there{told[ring][slot]};
      int& times = timesWrong[ring][slot];
      times = here == there ? 0 : times + 1;
      if (times > (atEnd ? 0 : 1)) corrections.push_back({HitsTaken(there) - HitsTaken(here), ring, slot});
    }
  }
  std::ranges::sort(corrections);
  for (auto [growth, ring, slot] : corrections) {
    if (growth > 0 && added + growth > MostAdded(model)) continue;
    const PeerAction action{PeerAction::Kind::RingSlot, {int(ring), int(slot), told[ring][slot]}};
    if (!ApplyPeerAction(model, action)) continue;
    added += growth;
    timesWrong[ring][slot] = 0;
    if (!atEnd) LogWarning("RINGS ARE OUT OF SYNC");
  }
  added = std::max(added, 0);
  return true;
}

}  // namespace Model
