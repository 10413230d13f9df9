#include "game/player_data/device_prefs_manager.h"

#include <charconv>

#include "engine/scene/scene.h"
#include "game/foundation/character_global_info.h"

static bool Take(const std::string& text, DataStructs::Dictionalizer::Stored<int>& to) {
  int value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  to = value;
  return true;
}

void DevicePrefsManager::SetOnlinePVPTime(int seconds) {
  UserDataDictionary::Settings().SelectedGameDuration = seconds;
  Character_GlobalInfo::gameDuration = seconds;
}

void DevicePrefsManager::OnCreate() {
  auto& stats = UserDataDictionary::Stats();
  IF_PlayerName->SetSilently(PlayerName());
  IF_Wins->SetSilently(std::to_string(stats.TotalPVPWins()));
  IF_Loses->SetSilently(std::to_string(stats.TotalPVPLosses()));
  IF_Draws->SetSilently(std::to_string(stats.TotalPVPDraws()));
  IF_Shells->SetSilently(std::to_string(Shells()));
  IF_Pearls->SetSilently(std::to_string(Pearls()));
}

void DevicePrefsManager::Finish() {
  PlayerName() = IF_PlayerName->text;
  if (Take(IF_Shells->text, Shells()) && Take(IF_Pearls->text, Pearls())) LoadScene(ActiveScene());
}

SCENE_NAMES(DevicePrefsManager, IF_PlayerName, IF_Wins, IF_Loses, IF_Draws, IF_Shells, IF_Pearls, Finish)
