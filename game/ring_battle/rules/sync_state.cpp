#include "game/ring_battle/rules/sync_state.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/json/json_record.h"
#include "game/ring_battle/rules/ring_match.h"

namespace Model {

SCENE_RECORD(SyncState::Place, x, y, z)
SCENE_RECORD(SyncState::SyncBallData, t, v)
SCENE_RECORD(SyncState, CountdownTime, outerRingBalls, middleRingBalls, innerRingBalls, playerOuterRingBalls,
             playerMiddleRingBalls, playerInnerRingBalls)

static constexpr int ARMOUR = 6;
static constexpr int MAY_GRANT = 8;  // in a match; over a good line it comes to 4 at most

template <class State>
static auto RingsOf(State& state, bool shotAt) {
  return shotAt ? std::array{&state.outerRingBalls, &state.middleRingBalls, &state.innerRingBalls}
                : std::array{&state.playerOuterRingBalls, &state.playerMiddleRingBalls, &state.playerInnerRingBalls};
}

static int CodeOf(BubbleTypes kind) {
  if (IsRegularColour(kind)) return int(kind) - 1;
  return kind == BubbleTypes::SPD_Full ? ARMOUR : -1;
}

std::string RingSync::SendStringState(const RingMatch& match) {
  SyncState state{.CountdownTime = match.Clock()};
  const float mirror = -match.Side(Player::One).x;
  for (Player who : {Player::One, Player::Two}) {
    const RingSide& side = match.Side(who);
    const auto rings = RingsOf(state, who == Player::Two);
    for (int ring = 0; ring < 3; ++ring) {
      for (int slot = 0; slot < RING_SHAPES[ring].slots; ++slot) {
        SyncState::SyncBallData& ball = rings[ring]->emplace_back();
        if (!side.Holds(ring, slot)) continue;
        const Vec2 at = side.PlaceOf(ring, slot);
        ball = {CodeOf(side.KindAt(ring, slot)), {at.x * mirror, at.y, 0}};
      }
    }
  }
  return ToJson(state);
}

static bool IsWhole(const SyncState& state) {
  for (bool shotAt : {true, false}) {
    const auto rings = RingsOf(state, shotAt);
    for (size_t ring = 0; ring < 3; ++ring) {
      if (int(rings[ring]->size()) != RING_SHAPES[ring].slots) return false;
      if (std::ranges::any_of(*rings[ring], [](auto& ball) { return ball.t < -1 || ball.t > ARMOUR; })) return false;
    }
  }
  return state.CountdownTime >= -1 && state.CountdownTime < 10000;
}

// What the slot should hold for the two boards to agree.
static BubbleTypes Wanted(const SyncState::SyncBallData& ball, BubbleTypes own) {
  if (ball.t >= 0) return ball.t == ARMOUR ? BubbleTypes::SPD_Full : BubbleTypes(ball.t + 1);
  if (ball.v.x == 0 && ball.v.y == 0) return BubbleTypes::NA;
  return own == BubbleTypes::SPD_SecondHit ? own : BubbleTypes::SPD_FirstHit;
}

// What a mend is worth to the host, in hits.
static int WorthOf(Player who, BubbleTypes own, BubbleTypes wanted) {
  const int growth = HitsTaken(wanted) - HitsTaken(own);
  return growth == 0 ? 1 : std::max(0, who == Player::Two ? growth : -growth);
}

void RingSync::ReceiveStringState(RingMatch& match, const std::string& text) {
  if (match.Phase() == RingPhase::Over) return LogInfo("REJECTING SYNC STATE - INKING");
  if (match.Phase() != RingPhase::Playing) return LogInfo("REJECTING SYNC STATE");
  std::optional<SyncState> state;
  try {
    state = FromJson<SyncState>(text);
  } catch (const std::exception&) {}
  if (!state || !IsWhole(*state)) return LogWarning("A board that can't be was received");

  for (Player who : {Player::One, Player::Two}) {  // what the other player shoots at is ours
    const auto rings = RingsOf(*state, who == Player::One);
    auto before = differed[int(who)].begin();
    for (int ring = 0; ring < 3; ++ring) {
      for (int slot = 0; slot < RING_SHAPES[ring].slots; ++slot) {
        const BubbleTypes own = match.Side(who).KindAt(ring, slot);
        const BubbleTypes wanted = Wanted((*rings[ring])[slot], own);
        const bool twice = std::exchange(*before, own != wanted && !*before);
        ++before;
        if (own == wanted || !twice) continue;
        const int worth = WorthOf(who, own, wanted);
        if (granted + worth > MAY_GRANT) continue;
        granted += worth;
        LogWarning("Mismatch detected!");
        match.Ask(who, {RingIntent::Kind::PeerMend, ring * 100 + slot, wanted});
      }
    }
  }
  match.Ask(Player::One, {RingIntent::Kind::PeerClock, int(std::lround(state->CountdownTime * 100))});
}

}  // namespace Model
