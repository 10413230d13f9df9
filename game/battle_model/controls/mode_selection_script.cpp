#include "game/battle_model/controls/mode_selection_script.h"

#include "engine/ui/toggle.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"
#include "game/foundation/game_audio.h"

static constexpr const char* CHOICE = "classicBattle";  // under this key on the device

bool ModeSelectionScript::PlaysClassic() { return DeviceBasedData::GetBoolFlag(CHOICE, false); }

const char* ModeSelectionScript::BattleScene() {
  if (!PlaysClassic() || Character_GlobalInfo::IsOnline()) return "MVC_GameScene";
  return Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL ? "PlaySceneVs" : "PlayScene";
}

void ModeSelectionScript::loadLevelMap(GameMode mode) {
  Character_GlobalInfo::gameMode = mode;
  AsyncSceneLoader::LoadWithLoadingScreen(BattleScene(), 1);
}

void ModeSelectionScript::OnCreate() {
  auto toggle = node->Get<Toggle>();
  toggle->SetSilently(PlaysClassic());
  toggle->changed.Add(this, &ModeSelectionScript::Choose);
}

void ModeSelectionScript::Choose(bool classic) {
  GameAudio::PlayButtonSound();
  DeviceBasedData::SetBoolFlag(CHOICE, classic);
}

void ModeSelectionScript::TryClassic() {
  GameAudio::PlayButtonSound();
  triedFromPractice = Character_GlobalInfo::gameMode == GameMode::QUICK_PLAY;
  AsyncSceneLoader::LoadWithLoadingScreen("DemoScene", 1);
}

SCENE_NAMES(ModeSelectionScript, TryClassic)
