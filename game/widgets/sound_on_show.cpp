#include "game/widgets/sound_on_show.h"

#include "game/foundation/game_audio.h"

void SoundOnShow::OnEnable() { GameAudio::sound().PlayOneShot(sound.Get()); }

SCENE_NAMES(SoundOnShow, sound)
