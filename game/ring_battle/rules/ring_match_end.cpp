// After the result: banners, the boss that comes back, the finisher, and points for what the winner has left.
#include <algorithm>

#include "game/ring_battle/rules/ring_match.h"

namespace Model {

static constexpr int LEFTOVER = 200, INK_HIT = 400, FINISHER = 1000, COVERED = 1000, SECOND_LEFT = 1000;

RingTask RingMatch::End() {
  if (result >= GameResult::Timeout_Player1_Won) {
    co_await Pause(5);
    if (result != GameResult::Timeout_Draw) {
      for (RingSide& side : sides) {
        for (int ring = 0; ring < 3; ++ring) std::ranges::fill(side.Ring(ring), RingBubble());
      }
    }
    Enter(RingPhase::Announced);
    co_await Pause(5);
    Enter(RingPhase::Over);
    co_return;
  }
  const bool won = result == GameResult::Player1_Won;
  const RingSide& winner = Side(won ? Player::One : Player::Two);
  co_await Pause(3);
  Enter(RingPhase::Announced);
  co_await Pause(won ? 4 : 3);
  const bool inks = IsAdventureBattle(Mode()) ? won : !AgainstComputer();
  if (won && Mode() == GameMode::ADVENTURE_NORMAL && setup.match.stage == LAST_STAGE) tasks.Keep(Rise());
  else if (inks && winner.BubbleCount() >= winner.inkMinimum) tasks.Keep(InkThemUp());
  else tasks.Keep(Clear());
}

RingTask RingMatch::Clear() {
  Enter(RingPhase::Clearing);
  if (!IsPuzzle()) {
    for (RingSide& side : sides) Move(side, QueueMove::Burst, 0);
    RingSide& winner = Own(result == GameResult::Player1_Won ? Player::One : Player::Two);
    PopLeftovers(winner, winner.hand == RingHand::Computer ? 0 : LEFTOVER);
  }
  co_await Pause(5);
  Enter(RingPhase::Over);
}

// The boss of the last stage has a second life, with other rings. Scores stay.
RingTask RingMatch::Rise() {
  PopLeftovers(Own(Player::One), LEFTOVER);
  co_await Pause(2);
  Enter(RingPhase::Rising);
  co_await Pause(6);
  for (RingSide& side : sides) {
    Move(side, QueueMove::Burst, 0);
    side.ready = false;
    side.bridges = side.lastLane = 0;
  }
  setup.match.gameMode = GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION;
  setup.match.opponent.grid = setup.secondLife;
  result = GameResult::NA;
  phase = RingPhase::Waiting;
  Begin();
}

void RingMatch::PopLeftovers(RingSide& side, int points) {
  for (int ring = 0; ring < 3; ++ring) {
    for (int slot = 0; slot < RING_SHAPES[static_cast<size_t>(ring)].slots; ++slot) {
      if (!side.Holds(ring, slot)) continue;
      const RingPop pop = {.owner = side.id,
                           .ring = ring,
                           .slot = slot,
                           .kind = side.KindAt(ring, slot),
                           .at = side.PlaceOf(ring, slot),
                           .points = points};
      side.Ring(ring)[static_cast<size_t>(slot)] = {};
      side.score += points;
      events.OnPop.Raise(pop);
    }
  }
}

void RingMatch::Reward(RingSide& side, int points, Vec2 at) {
  side.score += points;
  events.OnBonus.Raise(side.id, points, at);
}

// ---- The finisher

Vec2 RingFinisher::GatherPlace(int x, int ring) {
  constexpr std::array<Vec2, 3> BEHIND = {{{1.66f, 0.05f}, {1.86f, 0.01f}, {2.06f, -0.05f}}};
  const Vec2 place = BEHIND[static_cast<size_t>(ring)];
  return {(RING_HEART + place.x) * static_cast<float>(x), place.y};
}

void RingMatch::Enter(RingFinisher::Stage next) {
  finisher.stage = next;
  events.OnFinisher.Raise(next);
}

RingTask RingMatch::InkThemUp() {
  using Stage = RingFinisher::Stage;
  RingSide& winner = Own(result == GameResult::Player1_Won ? Player::One : Player::Two);
  finisher = {.winner = winner.id};
  Enter(RingPhase::Finisher);
  Enter(Stage::Announced);
  Reward(winner, FINISHER, winner.Heart());
  co_await Pause(1.4f);

  for (int slot = 0; slot < RING_SHAPES[0].slots; ++slot) {
    for (int ring = 0; ring < 3; ++ring) {
      if (!winner.Holds(ring, slot)) continue;
      winner.Ring(ring)[static_cast<size_t>(slot)].kind = BubbleTypes::Ink;
      finisher.ink.push_back({ring, slot});
    }
  }
  finisher.left = static_cast<int>(finisher.ink.size());
  Enter(Stage::Gathering);
  co_await Pause(0.4f);
  for (RingSide& side : sides) Move(side, QueueMove::Burst, 0);
  co_await Pause(0.5f);
  Enter(Stage::Ready);
  co_await Pause(0.6f);
  Enter(Stage::Go);
  co_await Pause(1.6f);

  Enter(Stage::Throwing);
  while (finisher.left > 0 && finisher.timeLeft > 0) {
    co_await Pause();
    finisher.timeLeft = std::max(0.0f, finisher.timeLeft - STEP);
  }
  Enter(Stage::Thrown);
  co_await Pause(1);
  if (finisher.left == 0) Reward(winner, COVERED, Other(winner).Heart());
  co_await Pause(3);
  Enter(Stage::Bonus);
  const int time = static_cast<int>(finisher.timeLeft * SECOND_LEFT);
  if (time > 0) Reward(winner, time, {});
  co_await Pause(2);
  Enter(Stage::Leftovers);
  PopLeftovers(winner, LEFTOVER);
  co_await Pause(4);
  Enter(RingPhase::Over);
}

void RingMatch::ThrowInk() {
  if (finisher.stage != RingFinisher::Stage::Throwing || finisher.left == 0 || finisher.lastThrow == steps) return;
  finisher.lastThrow = steps;
  const auto [ring, slot] = finisher.ink[static_cast<size_t>(--finisher.left)];
  Own(finisher.winner).Ring(ring)[static_cast<size_t>(slot)] = {};
  events.OnInkThrown.Raise(finisher.left);
  tasks.Keep(LandInk(finisher.left));
}

RingTask RingMatch::LandInk(int index) {
  RingSide& winner = Own(finisher.winner);
  const Vec2 loser = Other(winner).Heart();
  const Vec2 at = {loser.x + random.Between(-0.8f, 0.8f), random.Between(-0.5f, 0.5f)};
  co_await Pause(RingFinisher::FLIGHT);
  events.OnInkLanded.Raise(index, at);
  Reward(winner, INK_HIT, at);
}

}  // namespace Model
