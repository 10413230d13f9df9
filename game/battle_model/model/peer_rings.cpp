#include "game/battle_model/model/peer_rings.h"

#include "engine/core/log.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/peer_action.h"

namespace Model {

static constexpr float STAYS_DIFFERENT = 1;  // seconds: words that were held up arrive together

// Now and then a shot that popped bubbles here came too late for them there. Honest matches stay below this.
static constexpr float MOST_ADDED = 12, FORGIVEN = 0.25f;  // hits; for each shot

// The hits that `there` takes and `here` doesn't explain: bubbles may have moved, but they keep colour and order.
static int HitsAdded(std::span<const BubbleTypes> here, std::span<const BubbleTypes> there) {
  std::vector<int> explained(there.size() + 1);  // at most, by the first bubbles of both
  int all = 0;
  for (BubbleTypes kind : there) all += HitsTaken(kind);
  for (BubbleTypes old : here) {
    int before = 0;
    for (size_t i = 0; i < there.size(); ++i) {
      const BubbleTypes kind = there[i];
      const bool same = kind == old || (IsArmour(kind) && IsArmour(old)) || kind == BubbleTypes::Rainbow;
      const int hits = same ? std::min(HitsTaken(kind), HitsTaken(old)) : 0;
      const int withBoth = before + hits;
      before = explained[i + 1];
      explained[i + 1] = std::max({explained[i + 1], explained[i], withBoth});
    }
  }
  return all - explained.back();
}

bool Peer_Rings::PutRight(Model_Core& model, const Kinds& told, bool atEnd) {
  const auto& rings = model.Player2.Rings;
  for (size_t ring = 0; ring < 3; ++ring) {
    if (told[ring].size() != rings[ring].size()) return false;
  }
  const int shots = model.Player1.ScoreCard.bubblesFired;
  added = std::max(added - FORGIVEN * static_cast<float>(shots - std::exchange(shotsCounted, shots)), 0.0f);
  for (size_t ring = 0; ring < 3; ++ring) {
    std::vector<BubbleTypes> here, there;
    auto& since = differsSince[ring];
    since.resize(told[ring].size(), -1);
    for (size_t slot = 0; slot < told[ring].size(); ++slot) {
      const BubbleTypes kind{told[ring][slot]};
      here.push_back(rings[ring][slot].BubbleType);
      if (kind == here.back()) since[slot] = -1;
      else if (since[slot] < 0) since[slot] = model.GameTime;
      const bool stays = atEnd || model.GameTime - since[slot] > STAYS_DIFFERENT;
      there.push_back(kind != here.back() && stays ? kind : here.back());
    }
    if (here == there) continue;
    const auto growth = static_cast<float>(HitsAdded(here, there));
    if (added + growth > MOST_ADDED) continue;
    added += growth;
    if (!atEnd) LogWarning("RINGS ARE OUT OF SYNC");
    for (size_t slot = 0; slot < there.size(); ++slot) {
      if (there[slot] == here[slot]) continue;
      (void)ApplyPeerAction(model, {PeerAction::Kind::RingSlot, {int(ring), int(slot), int(there[slot])}});
      since[slot] = -1;
    }
  }
  return true;
}

}  // namespace Model
