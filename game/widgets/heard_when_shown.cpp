#include "game/widgets/heard_when_shown.h"

#include "game/foundation/game_audio.h"

void HeardWhenShown::OnEnable() { GameAudio::sound().PlayOneShot(sound.Get()); }

SCENE_NAMES(HeardWhenShown, sound)
