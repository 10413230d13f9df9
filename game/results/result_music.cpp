#include "game/results/result_music.h"

#include "game/foundation/game_audio.h"
#include "game/foundation/item_ids.h"

void ResultMusic::OnFrame() {
  if (GameAudio::music()->IsPlaying()) return;
  GameAudio::SwitchMusic(int(MusicIds::STAGE_SELECT));
  Enable(false);
}

SCENE_NAMES(ResultMusic)
