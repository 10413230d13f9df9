#include "game/battle_model/view/mode_adjusters.h"

#include "game/battle_model/controls/current_match.h"
#include "game/foundation/character_global_info.h"

void ExBattleModeCounter::OnStart() {
  auto overlay = node->Get<Overlay>();
  const GameMode mode = Character_GlobalInfo::gameMode;
  if (mode != GameMode::ADVENTURE_EXTREME && mode != GameMode::ADVENTURE_PUZZLE) return;
  overlay->color = mode == GameMode::ADVENTURE_EXTREME ? sepia : aquaBlue;
  overlay->Enable(true);
}

void PuzzleMinimumShotsToClear::OnStart() {
  if (auto match = CurrentMatch()) node->Get<Label>()->text = std::to_string(match->PuzzleShots);
}

SCENE_NAMES(ExBattleModeCounter, sepia, aquaBlue)
SCENE_NAMES(PuzzleMinimumShotsToClear)
