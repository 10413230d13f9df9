#include "game/player_data/audio_settings.h"

#include "game/foundation/device_based_data.h"
#include "game/foundation/not_yet.h"
#include "game/player_data/user_data_dictionary.h"

void ApplyAudioSettings() {
  auto& settings = UserDataDictionary::Settings();
  DeviceBasedData::enableMusic = settings.MusicEnabled;
  DeviceBasedData::enableSFX = settings.SoundEnabled;
  NotYet("switching music and sound while they play");
}
