#include "game/player_data/audio_settings.h"

#include "game/foundation/game_audio.h"

void ApplyAudioSettings() {
  GameAudio::ResetMusicSettingsByUserData();
  GameAudio::ResetSoundSettingByUserData();
}
