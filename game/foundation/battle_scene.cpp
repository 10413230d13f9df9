#include "game/foundation/battle_scene.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"

static constexpr const char* CHOSEN_BATTLE = "classicBattle";  // key on the device

bool PlaysClassic() { return DeviceBasedData::GetBoolFlag(CHOSEN_BATTLE, false); }
void ChooseBattle(bool classic) {
  DeviceBasedData::SetBoolFlag(CHOSEN_BATTLE, classic);
  OnBattleChosen->Raise();
}

const char* BattleScene() {
  if (!PlaysClassic() || Character_GlobalInfo::IsOnline()) return "MVC_GameScene";
  return Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL ? "PlaySceneVs" : "PlayScene";
}
