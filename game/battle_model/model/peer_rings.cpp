#include "game/battle_model/model/peer_rings.h"

#include <algorithm>
#include <ranges>
#include <span>

#include "engine/core/log.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/peer_action.h"

namespace Model {

static constexpr float MIN_DIFFERENCE_TIME = 1;  // seconds: a shorter difference may come from a delayed message
static constexpr float MAX_DELAY = 4;            // seconds by which received rings may be older than the local copy

// A shot can pop bubbles on this device, but reach the opponent's too late to pop them there. Corrections then restore
// the bubbles. Honest matches stay below these limits, which count the hits needed to pop the restored bubbles again.
static constexpr float MAX_RECENT_HITS = 12, HITS_FORGIVEN_PER_SHOT = 0.25f;
static constexpr int MAX_UNEXPLAINED_HITS = 4;  // per match, for bubbles that this ring never had
static constexpr float REMEMBERED = 10;         // seconds for which earlier states of a ring are kept
// If the opponent wins only because corrections added bubbles to their rings, and popping these takes more hits than
// this, the match ends in a draw.
static constexpr int MAX_HITS_FOR_A_WIN = 5;

// Returns the hits needed to pop those bubbles of `remote` that aren't in `local`. Bubbles may have moved along the
// ring, but keep their order, so these are the bubbles outside the longest common subsequence.
static int HitsAdded(std::span<const BubbleTypes> local, std::span<const BubbleTypes> remote) {
  // explained[i]: hits for the longest common subsequence of `local` and the first i bubbles of `remote`
  std::vector<int> explained(remote.size() + 1);
  int all = 0;
  for (BubbleTypes kind : remote) all += HitsToClear(kind);
  for (BubbleTypes old : local) {
    int before = 0;
    for (size_t i = 0; i < remote.size(); ++i) {
      const BubbleTypes kind = remote[i];
      const bool same = kind == old || (IsArmour(kind) && IsArmour(old)) || kind == BubbleTypes::Rainbow;
      const int hits = same ? std::min(HitsToClear(kind), HitsToClear(old)) : 0;
      const int withBoth = before + hits;
      before = explained[i + 1];
      explained[i + 1] = std::max({explained[i + 1], explained[i], withBoth});
    }
  }
  return all - explained.back();
}

Peer_Rings::Order Peer_Rings::OrderOf(const auto& ring) {
  Order order{};
  auto next = order.begin();
  for (BubbleTypes kind : ring) {
    if (kind != BubbleTypes::NA) *next++ = kind;
  }
  return order;
}

static auto KindsIn(std::span<const Model_Bubble> ring) {
  return std::views::transform(ring, &Model_Bubble::BubbleType);
}

void Peer_Rings::Watch(const Model_Core& model) {
  int hits = 0;
  for (size_t ring = 0; ring < 3; ++ring) {
    const Order order = OrderOf(KindsIn(model.GetPlayer(side).Rings[ring]));
    if (past[ring].empty() || past[ring].back().order != order) {
      std::erase_if(past[ring], [&](const PastOrder& was) { return model.GameTime - was.until > REMEMBERED; });
      past[ring].push_back({order, 0});
    }
    past[ring].back().until = model.GameTime;
    for (BubbleTypes kind : order) hits += HitsToClear(kind);
  }
  preventedDefeat |= addedHits > MAX_HITS_FOR_A_WIN && hits <= addedHits;
}

bool Peer_Rings::PreventedTheirDefeat(const Model_Core& model) const {
  return preventedDefeat ||
         (addedHits > MAX_HITS_FOR_A_WIN && model.Player1.BubbleCount() >= model.Player2.BubbleCount() - addedHits);
}

bool Peer_Rings::ApplyCorrection(Model_Core& model, const Kinds& received, bool atEnd, bool byUmpire) {
  const auto& rings = model.GetPlayer(side).Rings;
  for (size_t ring = 0; ring < 3; ++ring) {
    if (received[ring].size() != rings[ring].size()) return false;
  }
  Watch(model);
  const int shots = model.Player1.ScoreCard.bubblesFired;
  const int newShots = shots - std::exchange(shotsCounted, shots);
  recentHits = std::max(recentHits - HITS_FORGIVEN_PER_SHOT * static_cast<float>(newShots), 0.0f);
  for (size_t ring = 0; ring < 3; ++ring) {
    const auto kinds = std::views::transform(received[ring], [](int kind) { return BubbleTypes{kind}; });
    const Order remote = OrderOf(kinds);
    const bool same = std::ranges::equal(kinds, KindsIn(rings[ring]));
    if (!StaysDifferent(ring, remote, same, model.GameTime) && !atEnd) continue;
    if (!byUmpire && !AcceptsCorrection(ring, remote)) continue;
    if (!atEnd && !byUmpire) LogWarning("RINGS ARE OUT OF SYNC");
    for (size_t slot = 0; slot < kinds.size(); ++slot) {
      if (kinds[slot] != rings[ring][slot].BubbleType)
        (void)ApplyPeerAction(
            model, {PeerAction::Kind::RingSlot, {int(ring), int(slot), received[ring][slot], side == Player::One}});
    }
    differsSince[ring] = -1;
    past[ring] = {{OrderOf(KindsIn(rings[ring])), model.GameTime}};
  }
  return true;
}

// True if a difference isn't just due to the delay. Received rings may be older than the local copy, which then looked
// the same earlier. Or they are newer, because a shot that is still in flight here has already hit on the other device.
bool Peer_Rings::StaysDifferent(size_t ring, const Order& remote, bool same, float now) {
  float& since = differsSince[ring];
  const auto latestFirst = std::views::reverse(past[ring]);
  const auto was = std::ranges::find(latestFirst, remote, &PastOrder::order);
  if (was != latestFirst.begin() && was != latestFirst.end()) {
    since = -1;
    return now - was->until > MAX_DELAY;
  }
  if (same) since = -1;
  else if (since < 0) since = now;
  return since >= 0 && now - since > MIN_DIFFERENCE_TIME;
}

bool Peer_Rings::AcceptsCorrection(size_t ring, const Order& remote) {
  const Order& local = past[ring].back().order;
  const int growth = HitsAdded(local, remote);
  int strange = growth;
  for (const PastOrder& old : past[ring]) strange = std::min(strange, HitsAdded(old.order, remote));
  if (recentHits + static_cast<float>(growth) > MAX_RECENT_HITS || unexplainedHits + strange > MAX_UNEXPLAINED_HITS)
    return false;
  recentHits += static_cast<float>(growth);
  unexplainedHits += strange;
  addedHits += growth - HitsAdded(remote, local);
  return true;
}

}  // namespace Model
