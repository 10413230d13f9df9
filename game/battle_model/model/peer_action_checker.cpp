#include "game/battle_model/model/peer_action_checker.h"

#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/model_core.h"

namespace Model {

using namespace Model_Constants;

static constexpr float SEEN_EARLIER_THERE = 1;      // seconds by which the peer's device may see a hit earlier
static constexpr int MAX_ACCEPTED_EARLY_SHOTS = 2;  // per match, since the connection may have stalled
// After this many early shots in a match, further ones make the peer wait. Otherwise a cheating client could get rid of
// unwanted bubbles by shooting them too early: even a rejected shot uses up its bubble.
static constexpr int MAX_UNPUNISHED_EARLY_SHOTS = 6;
// Meter level (of 100) from which a peer may load a super: on the peer's own device, the meter may already be full.
static constexpr float NEARLY_FULL = 60;

// The umpire is stricter: it receives each device's messages sooner than the opponent does, and corrects both devices.
// Games check the peer's actions themselves only in matches without an umpire.
static constexpr PeerActionChecker::Tolerance UMPIRE_TOLERANCE = {
    .ringsAge = 1.3f, .stunNotice = 0.8f, .early = 0.3f, .reloadsAhead = 3, .meter = 3, .lostShots = 4};
static constexpr PeerActionChecker::Tolerance GAME_TOLERANCE = {
    .ringsAge = 4, .stunNotice = 15, .early = 15, .reloadsAhead = 15, .meter = 40, .lostShots = 99};

void PeerActionChecker::Start(const Model_Player& peer) {
  *this = {};
  tolerance = peer.model.agreement ? GAME_TOLERANCE : UMPIRE_TOLERANCE;
  moments.fill({{}, -99});
  latest = 0;
  moments[0] = {CurrentSituation(peer), 0};
  draws = peer.Draws;
  for (BubbleTypes bubble : {peer.LoadedBubble, peer.SpareBubble}) AddBubble(bubble);
}

void PeerActionChecker::Update(const Model_Player& peer) {
  if (!IsActive()) return;
  const float before = std::exchange(now, peer.model.GameTime);
  // A stun is prolonged by the rest of the reload that it interrupts. So its last part counts as reload time.
  if (peer.StunnedTime <= peer.FullReloadTime) reloadTime += now - before;
  if (peer.StunnedTime == 0) stunnedSince = now;
  RecordSituation(peer);
}

// Recent situations

PeerActionChecker::Situation PeerActionChecker::CurrentSituation(const Model_Player& peer) {
  const Model_Player& other = peer.Opponent();
  return {peer.ChancesAgainst(other), other.BubbleCount() - peer.BubbleCount(),
          !other.HasBattleEnhancer(BattleEnhancerType::Stun_Break_Disabler)};
}

void PeerActionChecker::RecordSituation(const Model_Player& peer) {
  if (const Situation fresh = CurrentSituation(peer); fresh != moments[latest].situation) {
    latest = (latest + 1) % static_cast<int>(moments.size());
    moments[latest].situation = fresh;
    for (HeldBubble& bubble : std::span(bubbles).first(bubbleCount)) {
      if (bubble.draw && now - bubble.since < SEEN_EARLIER_THERE)
        bubble.kinds.Add(peer.BubbleOfDraw(bubble.draw, fresh.chances));
    }
  }
  moments[latest].until = now;
}

bool PeerActionChecker::WasRecently(auto&& condition) const {
  return std::ranges::any_of(moments, [&](const Moment& was) { return IsRecent(was) && condition(was.situation); });
}

// Held bubbles

void PeerActionChecker::PushBubble(const HeldBubble& bubble) {
  std::shift_right(bubbles.begin(), bubbles.end(), 1);
  bubbles[0] = bubble;
  bubbleCount = std::min(bubbleCount + 1, static_cast<int>(bubbles.size()));
}

void PeerActionChecker::AddBubble(BubbleTypes bubble) {
  HeldBubble given;
  given.kinds.Add(bubble);
  PushBubble(given);
}

static BubbleTypeSet AnyColour() {
  BubbleTypeSet kinds;
  for (BubbleTypes kind : RegularBubbles) kinds.Add(kind);
  kinds.Add(BubbleTypes::Rainbow);
  return kinds;
}

void PeerActionChecker::DrawBubble(const Model_Player& peer) {
  ++draws;
  if (!peer.DrawSeed) return PushBubble({AnyColour()});
  HeldBubble drawn{.draw = draws, .since = now};
  for (const Moment& was : moments) {
    if (IsRecent(was)) drawn.kinds.Add(peer.BubbleOfDraw(draws, was.situation.chances));
  }
  PushBubble(drawn);
}

// Removes the bubble that was shot. Returns false if the peer can't have held it. Afterwards the peer holds `kept` if
// that was possible, otherwise one of the remaining bubbles, or none if `kept` is a special bubble.
bool PeerActionChecker::TakeBubble(BubbleTypes shot, BubbleTypes kept) {
  const auto known = std::span(bubbles).first(bubbleCount);
  for (const HeldBubble& one : known) {
    if (!one.kinds.Has(shot)) continue;
    for (const HeldBubble& other : known) {
      if (&other == &one || !other.kinds.Has(kept)) continue;
      bubbles[0] = HeldBubble(other);
      bubbleCount = 1;
      return true;
    }
  }
  const auto one = std::ranges::find_if(known, [&](const HeldBubble& each) { return each.kinds.Has(shot); });
  const bool hadShot = one != known.end();
  if (hadShot) {
    std::shift_left(one, known.end(), 1);
    --bubbleCount;
  } else if (const auto other =
                 std::ranges::find_if(known, [&](const HeldBubble& each) { return each.kinds.Has(kept); });
             other != known.end()) {
    std::swap(bubbles[0], *other);
  }
  bubbleCount = std::min(bubbleCount, IsSuperType(kept) ? 0 : 1);
  return hadShot;
}

// Shots

// A shot must wait for the reload, and for the end of a stun, unless the peer can't know of the stun yet. If a
// shot is slightly early, the next reload takes longer.
bool PeerActionChecker::AllowsTiming(const Model_Player& peer, int shots) {
  const bool mayNotKnowOfStun = peer.StunnedTime > 0 && now - stunnedSince <= tolerance.stunNotice;
  const float untilLoaded = loadedAt - now + peer.FullReloadTime * static_cast<float>(shots - 1);
  const float untilFree = mayNotKnowOfStun ? 0 : peer.StunnedTime + peer.ReloadingTime;
  const float early = std::max({untilLoaded, untilFree, blockedUntil - now});
  const bool inTime = early <= tolerance.early;
  if (!inTime && ++earlyShots > MAX_UNPUNISHED_EARLY_SHOTS && blockedUntil < now)
    blockedUntil = now + 2 * peer.FullReloadTime;
  loadedAt = now + peer.FullReloadTime + (inTime ? std::max(early, 0.0f) : 0);
  return inTime;
}

bool PeerActionChecker::AllowsSuperShot(Model_Player& peer) {
  if (!AllowsTiming(peer, 1) || !LendMeter(peer, 100 - peer.RevengeSuperLevel())) return false;
  DrawBubble(peer);
  return true;
}

// `drawn` shows how many shots were lost on the way. Each of them needed its reload time and a new bubble. A cheating
// client could claim lost shots to skip unwanted bubbles, so beyond a limit a shot with such a claim is rejected.
bool PeerActionChecker::AllowsShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int drawn) {
  const int shots = drawn == 0 ? 1 : drawn - draws;
  const float timeToLoad = static_cast<float>(draws + shots - 1) * peer.FullReloadTime;
  if (shots < 1 || timeToLoad > reloadTime + tolerance.reloadsAhead) return false;
  const bool inTime = AllowsTiming(peer, shots);
  lostShots += shots - 1;
  const bool explained = shots == 1 || lostShots <= tolerance.lostShots;
  for (int lost = 1; lost < shots; ++lost) DrawBubble(peer);
  const bool hadShot = TakeBubble(shot, kept);
  DrawBubble(peer);
  return hadShot && explained && (inTime || ++acceptedEarlyShots <= MAX_ACCEPTED_EARLY_SHOTS);
}

// The meter

bool PeerActionChecker::AllowsSuper(const Model_Player& peer, BubbleTypes super) const {
  const auto behind = [&](float bubbles) {
    return WasRecently([&](const Situation& was) { return static_cast<float>(was.behind) >= bubbles; });
  };
  const bool offered = super == BubbleTypes::Stunner ||
                       (super == peer.MiddleSuper && behind(RevengeSuper_BubbleDiffMiddleSpecial)) ||
                       (super == BubbleTypes::Eraser && behind(RevengeSuper_BubbleDiffEraser));
  return offered && peer.RevengeSuperLevel() >= NEARLY_FULL;
}

bool PeerActionChecker::AllowsStunBreak(Model_Player& peer) {
  return WasRecently([](const Situation& was) { return was.mayBreakStun; }) &&
         LendMeter(peer, std::min(peer.GetBreakStunSuperLevel(), 100.0f) - peer.RevengeSuperLevel());
}

bool PeerActionChecker::LendMeter(Model_Player& peer, float meter) {
  if (meter <= 0) return true;
  if (meterDebt + meter > tolerance.meter) return false;
  meterDebt += meter;
  peer.SetRevengeSuperLevel(peer.RevengeSuperLevel() + meter);
  return true;
}

float PeerActionChecker::RepayMeter(float meter) {
  const float paid = std::min(meterDebt, meter);
  if (paid <= 0) return meter;
  meterDebt -= paid;
  return meter - paid;
}

}  // namespace Model
