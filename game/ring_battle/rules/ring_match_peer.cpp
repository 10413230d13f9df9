// Messages from the peer's device. They may be late, wrong or forged. They also contain the peer's new bubbles, which
// the peer's device chooses at random.
#include <algorithm>

#include "game/ring_battle/rules/ring_match.h"

namespace Model {

// Honest players stay well below these limits, even with a bad connection or a device that goes to sleep.
// Seconds by which shots may come before the end of the reload: after a delay, several shots arrive at once.
static constexpr float MAX_AHEAD_OF_RELOAD = 4;
// Seconds of stun per match in which the peer may shoot: a hit that stuns it here may have missed on its own device.
static constexpr float MAX_IGNORED_STUN = 20;
// Seconds to wait for the host's result when the match is over here: on the host, a last chain may still be popping.
static constexpr float HOST_RESULT_TIMEOUT = 5;
// How many bubbles a side may still have here when the host reports it as empty: the last shots may be flying.
static constexpr int MAX_BUBBLE_DIFFERENCE = 3;

static BubbleTypes ColourOr(BubbleTypes otherwise, BubbleTypes kind) {
  return IsRegularColour(kind) ? kind : otherwise;
}

// Returns the bubble that the peer may shoot: the loaded one, or a special one from the peer's stock; otherwise NA.
// Special bubbles that are thrown away return to the stock. Until the message with the peer's first two bubbles
// arrives, the loaded one is unknown here, and any colour is accepted.
BubbleTypes RingMatch::CheckPeerShot(BubbleTypes kind, int lane) {
  if (!IsSpecial(kind)) {
    const BubbleTypes loaded = Side(Player::Two).queue.loaded;
    if (std::exchange(peer.hasShot, true)) return BubbleTypes::NA;
    return loaded == BubbleTypes::NA ? ColourOr(BubbleTypes::Blue, kind) : loaded;
  }
  int& left = peer.stock[PlaceOfSpecial(kind)];
  if (left <= 0) return BubbleTypes::NA;
  if (lane > 0 || kind == BubbleTypes::Stunner) --left;
  return kind;
}

void RingMatch::ShootForPeer(RingSide& side, int lane, BubbleTypes kind) {
  const BubbleTypes shot = CheckPeerShot(kind, lane);
  if (phase > RingPhase::Playing || shot == BubbleTypes::NA || peer.aheadOfReload > MAX_AHEAD_OF_RELOAD) return;
  if (side.stunLeft > 0 && peer.ignoredStun > MAX_IGNORED_STUN) return;
  peer.aheadOfReload += side.reloadTime;
  peer.ignoredStun += std::min(side.reloadTime, side.stunLeft);
  side.aim = lane;
  ShootBubble(side, shot);
}

// Adds a new bubble that the peer's device has chosen, one after each shot. Implausible rainbows become blue bubbles.
void RingMatch::DealForPeer(RingSide& side, BubbleTypes kind) {
  BallSwipeParent& queue = side.queue;
  if (!std::exchange(peer.hasShot, false)) return;
  const bool rainbow = kind == BubbleTypes::Rainbow;
  if (peer.rainbows.IsPlausible(rainbow, float(side.rainbowFrequency) / 20) && rainbow) {
    queue.loaded = BubbleTypes::Rainbow;
    return Move(side, QueueMove::Rainbow, 0);
  }
  queue.loaded = std::exchange(queue.next, ColourOr(BubbleTypes::Blue, kind));
  Move(side, QueueMove::Advanced);
}

// The host's result has to match this device's rings and clock. A host's own defeat is always accepted.
bool RingMatch::IsPlausibleResult(GameResult end) const {
  const int one = Side(Player::One).BubbleCount(), two = Side(Player::Two).BubbleCount();
  switch (end) {
    case GameResult::Player2_Won: return one <= MAX_BUBBLE_DIFFERENCE;
    case GameResult::DoubleKO: return std::max(one, two) <= MAX_BUBBLE_DIFFERENCE;
    case GameResult::Timeout_Player2_Won: return clock == 0 && one <= two + 1;
    case GameResult::Timeout_Draw: return clock == 0 && std::abs(one - two) <= 1;
    default: return true;
  }
}

// After HOST_RESULT_TIMEOUT this device decides by itself. Otherwise a losing host could stall the match by sending no
// result.
void RingMatch::AwaitHostResult() {
  if (*peer.hostResult != GameResult::NA) return EndWith(*peer.hostResult);
  const bool over = clock == 0 || Side(Player::One).AllEmptied() || Side(Player::Two).AllEmptied();
  peer.hostResultOverdue = over ? peer.hostResultOverdue + STEP : 0;
  if (peer.hostResultOverdue > HOST_RESULT_TIMEOUT) peer.hostResult.reset();
}

void RingMatch::ApplyFromPeer(RingSide& side, const RingIntent& intent) {
  using Kind = RingIntent::Kind;
  const bool aboutTheMatch = intent.kind >= Kind::PeerCorrect;  // other kinds are about the peer's side
  if (aboutTheMatch ? !AgainstPeer() : side.control != SideControl::Peer) return;
  BallSwipeParent& queue = side.queue;
  switch (intent.kind) {
    case Kind::PeerShoot: ShootForPeer(side, std::clamp(intent.value, 0, LANES - 1), intent.bubble); break;
    case Kind::PeerDealFirst:
      queue.loaded = ColourOr(BubbleTypes::NA, BubbleTypes{intent.value});
      queue.next = ColourOr(BubbleTypes::NA, intent.bubble);
      Move(side, QueueMove::Dealt, 0);
      break;
    case Kind::PeerDeal: DealForPeer(side, intent.bubble); break;
    case Kind::PeerCorrect: {
      const int ring = intent.value / 100, slot = intent.value % 100;
      if (ring < 0 || ring > 2 || slot < 0 || slot >= RING_SHAPES[ring].slots) break;
      side.Ring(ring)[slot] = {.kind = intent.bubble, .angle = RING_SHAPES[ring].Angle(slot)};
      if (intent.bubble != BubbleTypes::NA) side.isRingEmpty[ring] = false;
      break;
    }
    case Kind::PeerClock:
      if (clock >= 0) clock = std::max(intent.value / 100.0, 0.0);
      break;
    case Kind::PeerEnd:
      if (IsPlausibleResult(GameResult{intent.value})) peer.hostResult = GameResult{intent.value};
      else peer.hostResult.reset();  // an invalid result: this device decides by itself
      break;
    case Kind::PeerStock:
      if (IsSpecial(intent.bubble)) peer.stock[PlaceOfSpecial(intent.bubble)] = intent.value;
      break;
    default: break;
  }
}

}  // namespace Model
