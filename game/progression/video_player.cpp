#include "game/progression/video_player.h"

#include "game/foundation/game_audio.h"

void VideoPlayer::Play() {
  Stop();
  video = clip->Copy(node)->Get<Animation>();
  video->ended.Add(this, [this] { ended.Raise(); });
  video->Play();
  if (!Sound()) return;
  Sound()->mute = GameAudio::music()->mute;
  Sound()->Play();
}

void VideoPlayer::Stop() {
  if (video) Destroy(video->node);
}

void VideoPlayer::SetPaused(bool on) {
  video->speed = on ? 0 : 1;
  if (!Sound()) return;
  if (on) Sound()->Pause();
  else Sound()->Resume();
}

SCENE_NAMES(VideoPlayer, clip)
