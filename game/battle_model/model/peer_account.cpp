#include "game/battle_model/model/peer_account.h"

#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/model_core.h"

namespace Model {

using namespace Model_Constants;

static constexpr float SEEN_EARLY = 1;    // seconds: what flies here has landed there
static constexpr int MOST_FORGIVEN = 2;   // shots that came too early, in a match: a line may have broken
static constexpr float NEARLY_FULL = 60;  // a meter that may be full there

// An umpire puts both devices right, and hears each of them sooner than they hear each other.
static constexpr Peer_Account::Credit WITH_UMPIRE = {.heardLate = 1.3f,
                                                     .stunIsNews = 0.8f,
                                                     .early = 0.3f,
                                                     .draws = 3,
                                                     .meter = 3},
                                      ALONE = {.heardLate = 4, .stunIsNews = 15, .early = 15, .draws = 15, .meter = 40};

Peer_Account::Moment Peer_Account::Now(const Model_Player& peer) {
  const Model_Player& other = peer.Opponent();
  return {0, peer.ChancesAgainst(other), other.BubbleCount() - peer.BubbleCount(),
          !other.HasBattleEnhancer(BattleEnhancerType::Stun_Break_Disabler)};
}

bool Peer_Account::WasSo(auto&& condition) const {
  return std::ranges::any_of(moments,
                             [&](const Moment& was) { return was.until >= now - most.heardLate && condition(was); });
}

void Peer_Account::Open(const Model_Player& peer) {
  *this = {};
  most = peer.model.agreement ? ALONE : WITH_UMPIRE;
  moments.fill({-99, {}, 0, false});
  moment = 0;
  moments[0] = Now(peer);
  draws = peer.Draws;
  for (BubbleTypes bubble : {peer.LoadedBubble, peer.SpareBubble}) Give(bubble);
}

void Peer_Account::Watch(const Model_Player& peer) {
  if (moment < 0) return;
  const float before = std::exchange(now, peer.model.GameTime);
  if (peer.StunnedTime <= peer.FullReloadTime) loading += now - before;  // a stun ends with what was left of it
  if (peer.StunnedTime == 0) stunnedSince = now;
  Moment fresh = Now(peer);
  fresh.until = moments[moment].until;
  if (fresh != moments[moment]) {
    moment = (moment + 1) % static_cast<int>(moments.size());
    moments[moment] = fresh;
    for (Held& bubble : std::span(hand).first(held)) {
      if (now - bubble.since < SEEN_EARLY) bubble.may.Add(peer.BubbleOfDraw(bubble.draw, fresh.chances));
    }
  }
  moments[moment].until = now;
}

void Peer_Account::Hold(const Held& bubble) {
  std::shift_right(hand.begin(), hand.end(), 1);
  hand[0] = bubble;
  held = std::min(held + 1, static_cast<int>(hand.size()));
}

void Peer_Account::Give(BubbleTypes bubble) {
  Hold({{}, 0, -SEEN_EARLY});
  hand[0].may.Add(bubble);
}

static BubbleTypeSet AnyColour() {
  BubbleTypeSet kinds;
  for (BubbleTypes kind : RegularBubbles) kinds.Add(kind);
  kinds.Add(BubbleTypes::Rainbow);
  return kinds;
}

void Peer_Account::Draw(const Model_Player& peer, int draw) {
  if (!peer.Dice) return Hold({AnyColour(), 0, -SEEN_EARLY});
  Hold({{}, draw, now});
  WasSo([&](const Moment& was) {
    hand[0].may.Add(peer.BubbleOfDraw(draw, was.chances));
    return false;
  });
}

bool Peer_Account::PaysTime(const Model_Player& peer, int shots) {
  const bool stunIsNews = peer.StunnedTime > 0 && now - stunnedSince <= most.stunIsNews;
  const float early = std::max(due - now + peer.FullReloadTime * static_cast<float>(shots - 1),
                               stunIsNews ? 0 : peer.StunnedTime + peer.ReloadingTime);
  const bool inTime = early <= most.early;
  due = now + peer.FullReloadTime + (inTime ? std::max(early, 0.0f) : 0);
  return inTime;
}

bool Peer_Account::PaysSpecialShot(Model_Player& peer) {
  if (!PaysTime(peer, 1)) return false;
  Draw(peer, ++draws);
  return Borrow(peer, 100 - peer.RevengeSuperLevel());
}

// Shots that never came here have drawn bubbles, too, and so have those that are refused: all of them took their time.
bool Peer_Account::PaysShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int drawn) {
  if (drawn == 0) drawn = draws + 1;  // not told
  const int fresh = drawn - draws;
  if (fresh < 1 || static_cast<float>(drawn - 1) * peer.FullReloadTime > loading + most.draws) return false;
  const bool inTime = PaysTime(peer, fresh);
  while (++draws < drawn) Draw(peer, draws);
  const auto known = std::span(hand).first(held);
  const Held *shotOne = nullptr, *keptOne = nullptr;
  for (const Held& one : known) {
    if (!one.may.Has(shot)) continue;
    const auto other = std::ranges::find_if(known, [&](Held& each) { return &each != &one && each.may.Has(kept); });
    if (shotOne && (keptOne || other == known.end())) continue;
    shotOne = &one;
    keptOne = other == known.end() ? nullptr : &*other;
  }
  if (keptOne) {
    hand[0] = *keptOne;
    held = 1;
  } else if (shotOne) {
    std::copy(shotOne + 1, static_cast<const Held*>(hand.data()) + held, hand.begin() + (shotOne - hand.data()));
    --held;
  }
  Draw(peer, drawn);
  return shotOne && (inTime || ++forgiven <= MOST_FORGIVEN);
}

bool Peer_Account::MayLoad(const Model_Player& peer, BubbleTypes super) const {
  const auto behind = [&](float bubbles) {
    return WasSo([&](const Moment& was) { return static_cast<float>(was.behind) >= bubbles; });
  };
  const bool offered = super == BubbleTypes::Stunner ||
                       (super == peer.MiddleSuper && behind(RevengeSuper_BubbleDiffMiddleSpecial)) ||
                       (super == BubbleTypes::Eraser && behind(RevengeSuper_BubbleDiffEraser));
  return offered && peer.RevengeSuperLevel() >= NEARLY_FULL;
}

bool Peer_Account::PaysStunBreak(Model_Player& peer) {
  return WasSo([](const Moment& was) { return was.mayBreakStun; }) &&
         Borrow(peer, std::min(peer.GetBreakStunSuperLevel(), 100.0f) - peer.RevengeSuperLevel());
}

bool Peer_Account::Borrow(Model_Player& peer, float meter) {
  if (meter <= 0) return true;
  if (owed + meter > most.meter) return false;
  owed += meter;
  peer.SetRevengeSuperLevel(peer.RevengeSuperLevel() + meter);
  return true;
}

float Peer_Account::Earn(float meter) {
  const float paid = std::min(owed, meter);
  if (paid <= 0) return meter;
  owed -= paid;
  return meter - paid;
}

}  // namespace Model
