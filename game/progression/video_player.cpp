#include "game/progression/video_player.h"

#include "game/foundation/game_audio.h"

void VideoPlayer::Play() {
  Stop();
  film = clip->Copy(node)->Get<Animation>();
  film->ended.Add(this, [this] { ended.Raise(); });
  film->Play();
  if (!Sound()) return;
  Sound()->mute = GameAudio::music()->mute;
  Sound()->Play();
}

void VideoPlayer::Stop() {
  if (film) Destroy(film->node);
}

void VideoPlayer::Hold(bool on) {
  film->speed = on ? 0 : 1;
  if (!Sound()) return;
  if (on) Sound()->Pause();
  else Sound()->Resume();
}

SCENE_NAMES(VideoPlayer, clip)
