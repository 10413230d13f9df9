#include "game/battle_model/model/peer_trust.h"

#include <cmath>

#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/model_core.h"

namespace Model {

using namespace Model_Constants;

static constexpr float MOST_LUCK = 4;    // standard deviations
static constexpr float DRAWN_EARLY = 6;  // after a silence all comes at once, and a stun here may be none there
static constexpr float MOST_LENT = 80;   // of the meter, in a match
static constexpr int SEEN_EARLIER = 5;   // bubbles that are popped there and not yet here

bool Luck::Allows(bool lucky, float chance) {
  expected += chance;
  spread += chance * (1 - chance);
  had += lucky;
  return static_cast<float>(had) <= expected + MOST_LUCK * std::sqrt(spread) + 1;
}

bool Peer_Trust::CanHold(const Model_Player& peer, BubbleTypes one, BubbleTypes other, BubbleTypes next) {
  std::array known = {peer.LoadedBubble, peer.SpareBubble};
  auto believed = [&](BubbleTypes bubble) {
    const auto same = std::ranges::find(known, bubble);
    if (same == known.end()) return Draws(peer, bubble);
    *same = BubbleTypes::NA;
    return bubble != BubbleTypes::NA;
  };
  return believed(one) && believed(other) && (next == BubbleTypes::NA || Draws(peer, next));
}

// Nobody draws more often than their fighter loads, which it doesn't while stunned.
bool Peer_Trust::Draws(const Model_Player& peer, BubbleTypes bubble) {
  if (!IsRegularColour(bubble) && bubble != BubbleTypes::Rainbow) return false;
  const float loading = peer.model.GameTime - (peer.StunsTaken - peer.StunnedTime);
  if (static_cast<float>(drawn) >= DRAWN_EARLY + loading / peer.FullReloadTime) return false;
  ++drawn;
  const Model_Player& target = peer.Opponent();
  const BubbleTypeSet ends = target.FindMatchingBubbles();
  const bool ofTheRings = bubble != BubbleTypes::Rainbow || ends.Has(bubble) || target.FindOtherBubbles().Has(bubble);
  return rainbows.Allows(!ofTheRings, peer.RainbowChance(target)) &&
         (!ofTheRings || fitting.Allows(ends.Has(bubble), peer.FittingChance(target)));
}

bool Peer_Trust::CanLoad(const Model_Player& peer, BubbleTypes super) {
  const auto behind = static_cast<float>(peer.Opponent().BubbleCount() - peer.BubbleCount() + SEEN_EARLIER);
  const bool offered = super == BubbleTypes::Stunner ||
                       (super == peer.MiddleSuper && behind >= RevengeSuper_BubbleDiffMiddleSpecial) ||
                       (super == BubbleTypes::Eraser && behind >= RevengeSuper_BubbleDiffEraser);
  return offered && Lends(100 - peer.RevengeSuperLevel());
}

bool Peer_Trust::CanBreakStun(const Model_Player& peer) {
  const bool forbidden = peer.Opponent().HasBattleEnhancer(BattleEnhancerType::Stun_Break_Disabler);
  return Lends(std::min(peer.GetBreakStunSuperLevel(), 100.0f) - peer.RevengeSuperLevel() + (forbidden ? 30 : 0));
}

bool Peer_Trust::Lends(float level) {
  if (level <= 0) return true;
  if (lent + level > MOST_LENT) return false;
  lent += level;
  return true;
}

}  // namespace Model
