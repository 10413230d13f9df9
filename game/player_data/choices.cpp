#include "game/player_data/choices.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

ChosenNumber& SelectedBackgroundImage() { return UserDataDictionary::Settings().SelectedBackgroundImage; }
ChosenNumber& SelectedMusicTrack() { return UserDataDictionary::Settings().SelectedMusicTrack; }
ChosenNumber& SelectedBattleEnhancer() { return UserDataDictionary::Settings().SelectedBattleEnhancer; }
DataStructs::Dictionalizer::Stored<float>& ControllerSensitivity() {
  return UserDataDictionary::Settings().ControllerSensitivity;
}
int FlipNegateX() { return UserDataDictionary::Settings().FlipNegateX(); }

bool PlayerStandsRight() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  if (mode == GameMode::PVP_LOCAL) return false;
  if (mode == GameMode::QUICK_PLAY) return !DeviceBasedData::playerAtLeftForQuickPlay;
  return FlipNegateX() == -1;
}
