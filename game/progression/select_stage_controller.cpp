#include "game/progression/select_stage_controller.h"

#include "engine/ui/button.h"
#include "game/characters/character_avatar_controller.h"
#include "game/player_data/character_data.h"
#include "game/player_data/choices.h"
#include "game/progression/stage_selection_controller.h"

void SelectStageController::OnStart() {
  ring->events.OnSelectionOwnedChanged.Add(this, [this](bool) { ShowMiddleStage(); });
  ShowMiddleStage();
}

void SelectStageController::leftSwipe() { ring->Next(); }
void SelectStageController::rightSwipe() { ring->Previous(); }

void SelectStageController::ShowMiddleStage() {
  const int level = ring->selectedStageData()->levelId;
  for (auto [avatar, clan] : {std::pair{squid, CharacterClan::IKA}, {octopus, CharacterClan::TAKO}})
    avatar->Setup(CharacterHelper::GetStageCPUCharacterId(level, clan), true);
  const bool isArena = SelectedBackgroundImage() == ring->selectedStageId();
  ConfirmMapButton->node->SetActive(ring->isSelectionOwned());
  ConfirmMapButton->interactable = !isArena;
  chosen->SetActive(isArena);
}

void SelectStageController::ConfirmMap() {
  SelectedBackgroundImage() = ring->selectedStageId();
  ShowMiddleStage();
}

SCENE_NAMES(SelectStageController, ring, ConfirmMapButton, chosen, squid, octopus, leftSwipe, rightSwipe, ConfirmMap)
