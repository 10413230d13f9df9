#include "game/battle_model/model/umpire.h"

#include "game/battle_model/model/grid_file.h"
#include "game/battle_model/model/model_constants.h"

namespace Model {

// Levels decide only what a player draws, and that he tells.
static SideSetup SideOf(CharacterNameID character) {
  return {.character = character, .attack = 4, .speed = 4, .grid = LoadGrid(CharacterGridName(character))};
}

Umpire::Umpire(CharacterNameID one, CharacterNameID two, int gameDuration)
    : gameDuration(gameDuration), model(events, view, records) {
  events.OnGameResult.Add(this, [this](GameResult, bool) { End(); });
  SetUpMatch(model, {.gameMode = GameMode::PVP_NETWORKED, .player = SideOf(one), .opponent = SideOf(two)});
  model.CountdownTime = -1;
}

void Umpire::Hear(Player who, const PeerAction& action, float time) {
  while (!atEnd && static_cast<float>(steps) * Headless_Match::STEP < time) Step();
  if (atEnd) return;
  if (action.kind == PeerAction::Kind::Result) {
    if (IsTimeout(GameResult{action.numbers[0]}) && TimeMayBeUp()) End();
    return;
  }
  auto& trust = trusts[static_cast<size_t>(who)];
  std::swap(model.trust, trust);
  model.gamePhase = action.kind == PeerAction::Kind::FirstBubbles ? GamePhase::Setup : GamePhase::Gameplay;
  (void)ApplyPeerAction(model, action, who);
  model.gamePhase = GamePhase::Gameplay;
  std::swap(model.trust, trust);
}

// The battle begins a little after its first bubbles, so the players' clocks are behind this one: their word ends it.
bool Umpire::TimeMayBeUp() const {
  return gameDuration > 0 && model.GameTime / Model_Constants::TimeScale >= static_cast<float>(gameDuration);
}

std::array<int, 2> Umpire::CountBubbles() {
  constexpr int longestFlight = static_cast<int>(20 / Headless_Match::STEP);
  for (int i = 0; i < longestFlight && !atEnd && SomethingFlies(); ++i) Step();
  End();
  return *atEnd;
}

bool Umpire::SomethingFlies() const {
  auto flies = [](const Model_Bubble& shot) { return shot.BubbleType != BubbleTypes::NA; };
  return std::ranges::any_of(model.Player1.TargetBubbles, flies) ||
         std::ranges::any_of(model.Player2.TargetBubbles, flies);
}

void Umpire::Step() {
  model.Update(Headless_Match::STEP);
  ++steps;
}

void Umpire::End() {
  if (!atEnd) atEnd = {model.Player1.BubbleCount(), model.Player2.BubbleCount()};
}

}  // namespace Model
