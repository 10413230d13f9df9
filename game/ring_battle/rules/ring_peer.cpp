#include "game/ring_battle/rules/ring_peer.h"

#include <algorithm>

#include "engine/core/log.h"
#include "game/ring_battle/rules/ring_match.h"

namespace Model {

static constexpr float BOARD_INTERVAL = 1, AIM_LASTS = 0.5f;  // seconds

static constexpr std::array CODES = {
    BubbleTypes::Rainbow, BubbleTypes::Blue,   BubbleTypes::Green,  BubbleTypes::Red,        BubbleTypes::Yellow,
    BubbleTypes::Orange,  BubbleTypes::Purple, BubbleTypes::Eraser, BubbleTypes::CannonBall, BubbleTypes::Stunner};

static int CodeOf(BubbleTypes kind) { return int(std::ranges::find(CODES, kind) - CODES.begin()); }
static BubbleTypes KindOf(int code) { return code >= 0 && code < int(CODES.size()) ? CODES[code] : BubbleTypes::Blue; }

RingPeer::RingPeer(RingMatch& match, RingEvents& events, Line line) : match(match), line(std::move(line)) {
  events.OnShot.Add(this, &RingPeer::OnShot);
  events.OnQueue.Add(this, &RingPeer::OnQueue);
}

// ---- What player one does

void RingPeer::Step() {
  const RingSide& own = match.Side(Player::One);
  if (own.aim >= 0) line.Send(MoveAimLine, {own.aim});
  if (own.charging && !charged) line.Send(AttackChargeAnimation, {0});
  charged = own.charging;
  if (aimShown > 0 && (aimShown -= RingMatch::STEP) <= 0) {
    LogWarning("Aim line timed out");
    match.StopAiming(Player::Two);
  }
  if (!line.SendBoard || match.Phase() != RingPhase::Playing || (untilBoard -= RingMatch::STEP) > 0) return;
  untilBoard += BOARD_INTERVAL;
  line.SendBoard(RingSync::SendStringState(match));
}

void RingPeer::OnShot(const RingShot& shot) {
  if (shot.shooter == Player::One) line.Send(ShootBubble, {shot.lane, CodeOf(shot.fired)});
}

void RingPeer::OnQueue(Player who, QueueMove move) {
  const RingQueue& queue = match.Side(Player::One).queue;
  if (who != Player::One) return;
  if (move == QueueMove::Dealt) line.Send(SetInitialSwipeBalls, {CodeOf(queue.loaded), CodeOf(queue.next)});
  if (move == QueueMove::Switched) line.Send(OnButtonDown, {0});
  if (move == QueueMove::Rainbow) line.Send(SwipeBall, {CodeOf(BubbleTypes::Rainbow)});
  if (move == QueueMove::Advanced) line.Send(SwipeBall, {CodeOf(queue.next)});
}

// ---- What the other one does

void RingPeer::Receive(int number, const std::vector<int>& values) {
  using Kind = RingIntent::Kind;
  const size_t needed = number == ShootBubble || number == SetInitialSwipeBalls ? 2 : 1;
  if (values.size() < needed) return LogWarning("A message of the other player is cut short");
  auto ask = [this](RingIntent intent) { match.Ask(Player::Two, intent); };
  switch (number) {
    case MoveAimLine: aimShown = AIM_LASTS; return ask({Kind::Aim, values[0]});
    case ShootBubble: aimShown = 0; return ask({Kind::PeerShoot, values[0], KindOf(values[1])});
    case SwipeBall: return ask({Kind::PeerDeal, 0, KindOf(values[0])});
    case OnButtonDown: return ask({Kind::Switch});
    case SetInitialSwipeBalls: return ask({Kind::PeerDealFirst, int(KindOf(values[0])), KindOf(values[1])});
    default: return;  // the fighter winds up with its aim
  }
}

}  // namespace Model
