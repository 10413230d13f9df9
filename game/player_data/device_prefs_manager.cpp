#include "game/player_data/device_prefs_manager.h"

#include "engine/core/read_number.h"
#include "engine/scene/scene.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/purse.h"
#include "game/player_data/settings.h"

static bool Take(const std::string& text, DataStructs::Dictionalizer::Stored<int>& to) {
  auto value = ReadNumber<int>(text);
  if (value) to = *value;
  return value.has_value();
}

DevicePrefsManager::Stored<std::string>& DevicePrefsManager::PlayerName() {
  return UserDataDictionary::Settings().UserName;
}
DataStructs::Dictionalizer::Purse& DevicePrefsManager::Shells() { return ::Shells(); }
DataStructs::Dictionalizer::Purse& DevicePrefsManager::Pearls() { return ::Pearls(); }
DevicePrefsManager::Stored<int>& DevicePrefsManager::LanMusicIndex() {
  return UserDataDictionary::Settings().LanMusicIndex;
}
int DevicePrefsManager::OnlinePVPTime() { return Character_GlobalInfo::gameDuration; }
void DevicePrefsManager::SetOnlinePVPTime(int seconds) { Character_GlobalInfo::gameDuration = seconds; }

int DevicePrefsManager::LocalPVPTime() { return UserDataDictionary::Settings().SelectedGameDuration; }
void DevicePrefsManager::SetLocalPVPTime(int seconds) {
  UserDataDictionary::Settings().SelectedGameDuration = seconds;
  SetOnlinePVPTime(seconds);
}

void DevicePrefsManager::OnCreate() {
  const auto own = UserDataDictionary::ToNetworkUserInfo();
  IF_PlayerName->SetSilently(PlayerName());
  IF_Wins->SetSilently(std::to_string(own.win));
  IF_Loses->SetSilently(std::to_string(own.lose));
  IF_Draws->SetSilently(std::to_string(own.draw));
  IF_Shells->SetSilently(std::to_string(Shells()));
  IF_Pearls->SetSilently(std::to_string(Pearls()));
}

void DevicePrefsManager::Finish() {
  PlayerName() = IF_PlayerName->text;
  if (Take(IF_Shells->text, Shells()) && Take(IF_Pearls->text, Pearls())) LoadScene(ActiveScene());
}

SCENE_NAMES(DevicePrefsManager, IF_PlayerName, IF_Wins, IF_Loses, IF_Draws, IF_Shells, IF_Pearls, Finish)
SCENE_NAMES(Helper, manager)
