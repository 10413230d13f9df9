#include "game/foundation/battle_scene.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"

static constexpr const char* CHOSEN_BATTLE = "classicBattle";  // key in the device's preferences

bool IsClassicBattleChosen() { return DeviceBasedData::GetBoolFlag(CHOSEN_BATTLE, false); }
void ChooseClassicBattle(bool classic) {
  DeviceBasedData::SetBoolFlag(CHOSEN_BATTLE, classic);
  OnBattleChosen->Raise();
}

const char* BattleScene() {
  if (!IsClassicBattleChosen() || Character_GlobalInfo::IsOnline()) return "MVC_GameScene";
  return Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL ? "PlaySceneVs" : "PlayScene";
}
