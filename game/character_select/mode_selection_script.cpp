#include "game/character_select/mode_selection_script.h"

#include "engine/ui/toggle.h"
#include "game/battle_model/controls/occasion.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/battle_scene.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"

void ModeSelectionScript::loadLevelMap(GameMode mode) {
  Character_GlobalInfo::gameMode = mode;
  BeginBattle(BattleScene(), 1);
}

void ModeSelectionScript::OnCreate() {
  auto toggle = node->Get<Toggle>();
  toggle->SetSilently(IsClassicBattleChosen());
  toggle->changed.Add(this, &ModeSelectionScript::Choose);
}

void ModeSelectionScript::Choose(bool classic) {
  GameAudio::PlayButtonSound();
  ChooseClassicBattle(classic);
}

void ModeSelectionScript::TryClassic() {
  GameAudio::PlayButtonSound();
  trialStartedFromPractice = Character_GlobalInfo::gameMode == GameMode::QUICK_PLAY;
  AsyncSceneLoader::LoadWithLoadingScreen("DemoScene", 1);
}

SCENE_NAMES(ModeSelectionScript, TryClassic)
