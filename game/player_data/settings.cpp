#include "game/player_data/settings.h"

#include "game/foundation/device_based_data.h"
#include "game/foundation/game_info.h"
#include "game/player_data/default_country.h"
#include "game/player_data/device_prefs_manager.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/profile_keys.h"

void DataStructs::Settings::CustomInitAfterLoadDefaults() {
  UserFlag = FirebaseAuth::UID().empty() ? DefaultCountry() : Flag::NewZealand;
  SelectedMusicTrack = GameInfo::music().GetRandomDefaultIds();
  SelectedBackgroundImage = GameInfo::stage().GetRandomDefaultIds();
  SelectedAvatar = PackedProfileId(Avatars_Common_Key::Common_SquareTexture_VorlankLogo);
  SelectedTitle = PackedProfileId(Titles_Common_Key::Common_Adventure_1);
  if (FirebaseAuth::UID().empty()) ControllerSensitivity = DevicePrefsManager::GuestSensitivity;
  SelectedGameDuration = FirebaseAuth::UID().empty() ? ChosenDuration(DevicePrefsManager::GuestPVPTime) : 99;
  LeftHandEnabled = DeviceBasedData::playerAtLeftForQuickPlay;
  MusicEnabled = DeviceBasedData::enableMusic;  // starts with this device's setting
  SoundEnabled = DeviceBasedData::enableSFX;
}
