#include "game/battle_model/model/umpire.h"

#include "game/battle_model/model/model_constants.h"

namespace Model {

static Peer_Rings::Kinds KindsOf(Model_Player& player) {
  Peer_Rings::Kinds kinds;
  for (size_t ring = 0; ring < 3; ++ring) {
    for (const Model_Bubble& bubble : player.Rings[ring]) kinds[ring].push_back(static_cast<int>(bubble.BubbleType));
  }
  return kinds;
}

static int CountIn(const Peer_Rings::Kinds& rings) {
  int bubbles = 0;
  for (const auto& ring : rings) bubbles += static_cast<int>(ring.size() - std::ranges::count(ring, 0));
  return bubbles;
}

Umpire::Umpire(const SideSetup& one, const SideSetup& two, int gameDuration)
    : gameDuration(gameDuration), model(events, view, records) {
  events.OnGameResult.Add(this, [this](GameResult, bool) { End(); });
  SetUpMatch(model, {.gameMode = GameMode::PVP_NETWORKED, .player = one, .opponent = two});
  model.CountdownTime = -1;
}

bool Umpire::Hear(Player who, const PeerAction& action, float time) {
  StepTo(time);
  if (action.kind == PeerAction::Kind::Result) return HearEnd(GameResult{action.numbers[0]});
  if (action.kind == PeerAction::Kind::InkShot) return true;
  if (atEnd) return false;
  auto& trust = trusts[static_cast<size_t>(who)];
  std::swap(model.trust, trust);
  model.gamePhase = action.kind == PeerAction::Kind::FirstBubbles ? GamePhase::Setup : GamePhase::Gameplay;
  const bool done = ApplyPeerAction(model, action, who);
  model.gamePhase = GamePhase::Gameplay;
  std::swap(model.trust, trust);
  return done;
}

// The players' clocks are a little behind this one: their word ends it. Whose clock is ahead says it again.
bool Umpire::HearEnd(GameResult result) {
  if (!IsTimeout(result) || atEnd) return true;
  if (!TimeMayBeUp()) return false;
  End();
  return true;
}

bool Umpire::TimeMayBeUp() const {
  return gameDuration > 0 && model.GameTime / Model_Constants::TimeScale >= static_cast<float>(gameDuration);
}

std::array<int, 2> Umpire::CountBubbles() {
  constexpr int longestFlight = static_cast<int>(20 / Headless_Match::STEP);
  for (int i = 0; i < longestFlight && !atEnd && SomethingFlies(); ++i) Step();
  const auto [one, two] = Rings();
  return {CountIn(one), CountIn(two)};
}

Peer_Rings::Kinds Umpire::RingsOf(Player who, float time) {
  StepTo(time);
  return Rings()[static_cast<size_t>(who)];
}

std::array<Peer_Rings::Kinds, 2> Umpire::Rings() {
  return atEnd ? *atEnd : std::array{KindsOf(model.Player1), KindsOf(model.Player2)};
}

bool Umpire::SomethingFlies() const {
  auto flies = [](const Model_Bubble& shot) { return shot.BubbleType != BubbleTypes::NA; };
  return std::ranges::any_of(model.Player1.TargetBubbles, flies) ||
         std::ranges::any_of(model.Player2.TargetBubbles, flies);
}

void Umpire::StepTo(float time) {
  while (!atEnd && static_cast<float>(steps) * Headless_Match::STEP < time) Step();
}

void Umpire::Step() {
  model.Update(Headless_Match::STEP);
  ++steps;
}

void Umpire::End() { atEnd = Rings(); }

}  // namespace Model
