#include "game/ring_battle/rules/target_ball_parent.h"

#include "game/ring_battle/rules/ring_side.h"

namespace Model {

void TargetBall_Parent::SetPredictions(const RingSide& theirs, const RingSide& ours) {
  const BubbleTypes there = theirs.FirstOf(lane), here = ours.FirstOf(lane);
  const bool rainbow = kind == BubbleTypes::Rainbow;
  shouldHavePoppedEnemyBubble = there != BubbleTypes::NA && (rainbow || there == kind);
  shouldHaveSavedOwnBubble = there == BubbleTypes::NA && !rainbow && here != BubbleTypes::NA && here != kind;
}

void TargetBall_Parent::SendMessage(const Event<PlayerMessage>& to, bool isOwnGrid) const {
  const Player other = shooter == Player::One ? Player::Two : Player::One;
  auto tell = [&to](Player about, Techniques technique) { to.Raise({.PlayerID = about, .ComboTechnique = technique}); };
  if (isOwnGrid) {
    if (pushedNewBubble) return tell(shooter, Techniques::RSave);
    if (currentPops == 0) return;
    if (!shouldHaveSavedOwnBubble) return tell(shooter, Techniques::Suicidal);
    tell(shooter, Techniques::Counter);
    return tell(other, Techniques::RCounter);
  }
  if (shouldHavePoppedEnemyBubble && currentPops == 0) {
    tell(shooter, Techniques::Interception);
    return tell(other, Techniques::RInterception);
  }
  if (currentPops < DAMAGING) return;
  const HitComboType combo = bridgeLink  ? crossLink ? HitComboType::CrossBridgeLink : HitComboType::BridgeLink
                             : crossLink ? HitComboType::CrossLink
                                         : HitComboType::RingLink;
  to.Raise({.PlayerID = shooter, .HitCount = currentPops, .ComboType = combo});
}

}  // namespace Model
