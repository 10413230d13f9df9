#include "game/progression/versus_stage_select.h"

#include "game/battle_model/view/mvc_game_scene_activator.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"

void VersusStageSelect::OnCreate() {
  selectStageController->events.OnSelectionOwnedChanged.Add(this, &VersusStageSelect::OnOwnedChanged);
  confirmMapButton->click.Add(this, &VersusStageSelect::ConfirmStageSelect);
}

void VersusStageSelect::OnStart() {
  if (instance.value) return Destroy(node);
  instance = Ref<VersusStageSelect>(this);
  OnOwnedChanged(selectStageController->isSelectionOwned());
  GameSceneActivator = template_GameSceneActivator->Copy()->Get<MVC_GameScene_Activator>();
  leftFighter->Init(Character_GlobalInfo::GetLeftPlayer().ID, CharacterAvatarMaskType::ROUND, true, false);
  rightFighter->Init(Character_GlobalInfo::GetRightPlayer().ID, CharacterAvatarMaskType::ROUND, true, true);
  if (shellPanel) shellPanel->SetActive(!Character_GlobalInfo::isOfflineMode);
}

// If the player leaves without starting a battle, removes the gates, which would otherwise stay until the next battle.
void VersusStageSelect::OnDestroy() {
  if (GameSceneActivator && !leaving) GameSceneActivator->KillSwitch();
}

void VersusStageSelect::ConfirmStageSelect() {
  leaving = true;
  controls->interactable = false;
  selectStageController->Enable(false);
  Character_GlobalInfo::SetStage_CurrentLevel(selectStageController->selectedStageData()->levelId + 1);
  GameAudio::PlayButtonSound();
  GameSceneActivator->TriggerLoading(true, {}, {});
}

SCENE_NAMES(VersusStageSelect, selectStageController, confirmMapButton, controls, shellPanel, leftFighter, rightFighter,
            template_GameSceneActivator)
