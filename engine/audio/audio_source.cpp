#include "engine/audio/audio_source.h"

#include "engine/audio/audio_output.h"
#include "engine/core/log.h"

AudioSource* Playing::Get() const {
  AudioSource* alive = source.Get();
  return alive && voice && alive->voice == voice && alive->IsPlaying() ? alive : nullptr;
}

VoiceSettings AudioSource::Settings(float share) const {
  return {volume * share, pan, mute, paused, loop, loopStart, loopEnd};
}

static Mixer::VoiceId Begin(const Clip& clip, const VoiceSettings& settings, double position = 0) {
  const Mixer::VoiceId voice = TheMixer().Play(clip, settings, position);
  if (voice) LogDebug("Plays " + clip.path);
  return voice;
}

Playing AudioSource::Play() {
  TheMixer().Stop(voice);
  paused = false;
  voice = clip ? Begin(*clip, Settings(), std::exchange(startAt, 0)) : 0;
  return {this, voice};
}

void AudioSource::PlayOnce(Clip* other, float share) {
  if (!other) return;
  VoiceSettings settings = Settings(share);
  settings.loop = settings.paused = false;
  if (Mixer::VoiceId started = Begin(*other, settings)) others.push_back({started, share});
}

void AudioSource::Stop(float fadeSeconds) {
  TheMixer().Stop(voice, fadeSeconds);
  for (const Once& once : others) TheMixer().Stop(once.voice, fadeSeconds);
  others.clear();
  voice = 0, startAt = 0, paused = false;
}

void AudioSource::Pause() { paused = true, OnLateFrame(); }
void AudioSource::Resume() { paused = false, OnLateFrame(); }
bool AudioSource::IsPlaying() const { return TheMixer().Plays(voice); }
double AudioSource::Position() const { return IsPlaying() ? TheMixer().Position(voice) : startAt; }

void AudioSource::SetPosition(double seconds) {
  if (IsPlaying()) TheMixer().SetPosition(voice, seconds);
  else startAt = seconds;
}

void AudioSource::OnLateFrame() {
  TheMixer().Change(voice, Settings());
  std::erase_if(others, [](const Once& once) { return !TheMixer().Plays(once.voice); });
  for (const Once& once : others) {
    VoiceSettings settings = Settings(once.volume);
    settings.loop = false;
    TheMixer().Change(once.voice, settings);
  }
}

void AudioSource::OnEnable() {
  if (playWhenShown) Play();
}

void AudioSource::OnDisable() { Stop(0.05f); }

SCENE_NAMES(AudioSource, clip, volume, pan, loop, loopStart, loopEnd, mute, playWhenShown, Play, Pause, Resume)
