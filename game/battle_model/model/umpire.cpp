#include "game/battle_model/model/umpire.h"

#include "game/battle_model/model/grid_file.h"

namespace Model {

// Levels decide only what a player draws, and that he tells.
static SideSetup SideOf(CharacterNameID character) {
  return {.character = character, .attack = 4, .speed = 4, .grid = LoadGrid(CharacterGridName(character))};
}

Umpire::Umpire(CharacterNameID one, CharacterNameID two) : model(events, view, records) {
  events.OnGameResult.Add(this, [this](GameResult, bool) {
    if (!atEnd) atEnd = {model.Player1.BubbleCount(), model.Player2.BubbleCount()};
  });
  SetUpMatch(model, {.gameMode = GameMode::PVP_NETWORKED, .player = SideOf(one), .opponent = SideOf(two)});
  model.CountdownTime = -1;
}

void Umpire::Hear(Player who, const PeerAction& action, float time) {
  for (; !atEnd && static_cast<float>(steps) * Headless_Match::STEP < time; ++steps) model.Update(Headless_Match::STEP);
  if (atEnd) return;
  auto& trust = trusts[static_cast<size_t>(who)];
  std::swap(model.trust, trust);
  model.gamePhase = action.kind == PeerAction::Kind::FirstBubbles ? GamePhase::Setup : GamePhase::Gameplay;
  (void)ApplyPeerAction(model, action, who);
  model.gamePhase = GamePhase::Gameplay;
  std::swap(model.trust, trust);
}

int Umpire::Bubbles(Player who) const {
  if (atEnd) return (*atEnd)[static_cast<size_t>(who)];
  return (who == Player::One ? model.Player1 : model.Player2).BubbleCount();
}

}  // namespace Model
