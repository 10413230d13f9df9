#include "game/characters/char_audio_controller.h"

#include "engine/core/random.h"
#include "game/foundation/game_audio.h"

using Motion = CharacterAnimationName;

Routine CharAudioController::LoadAudio_Gameplay(Ref<CharacterAssetLoader> assetLoader) {
  audioLoaded = false;
  while (assetLoader && !assetLoader->ready) co_await NextFrame{};
  if (!assetLoader) co_return;
  allAudio = assetLoader->LoadAudio_All();
  audioLoaded = true;
}

Routine CharAudioController::LoadAudio_CharacterSelect(Ref<CharacterAssetLoader> assetLoader) {
  audioLoaded = false;
  while (assetLoader && !assetLoader->ready) co_await NextFrame{};
  if (!assetLoader) co_return;
  allAudio[size_t(Motion::WIN)] = assetLoader->LoadAudio(Motion::WIN);
  audioLoaded = true;
}

// Whether an attack has a voice is decided at random when it begins (ATTACK_CHARGE_LEAD), for all its animations up to
// POST_ATTACK.
bool CharAudioController::DecidesToSpeak(Motion name, bool inkingSequence) {
  auto roll = [&] { attackSequence = Chance(audioChance_attack) ? AudioCheck::PASSED : AudioCheck::FAILED; };
  switch (name) {
    case Motion::ATTACK_CHARGE_LEAD: roll(); break;
    case Motion::ATTACK:
      if (inkingSequence) attackSequence = AudioCheck::PASSED;
      [[fallthrough]];
    case Motion::ATTACK_CHARGE:
    case Motion::POST_ATTACK:
      if (attackSequence == AudioCheck::UNTESTED) roll();
      break;
    case Motion::RECEIVE_DAMAGE_LOSE: return false;
    default: return size_t(name) < allAudio.size();
  }
  const bool passed = attackSequence == AudioCheck::PASSED;
  if (name == Motion::POST_ATTACK) attackSequence = AudioCheck::UNTESTED;
  return passed;
}

void CharAudioController::Play(Motion audioName, bool inkingSequence) {
  if (!DecidesToSpeak(audioName, inkingSequence)) return;
  auto& clips = allAudio[size_t(audioName)];
  if (clips.empty()) return;
  if (!inkingSequence) StopClipBefore(audioName);
  lastAnimPlayed = audioName;
  lastPlayedClip = OneOf(clips);
  currentSound = GameAudio::sound().PlayOneShot(lastPlayedClip.Get());
}

// Stops the current voice clip if the fighter is hit or has finished charging. The audio source may be playing another
// sound by now, which continues.
void CharAudioController::StopClipBefore(Motion next) {
  const bool charged = lastAnimPlayed == Motion::ATTACK_CHARGE_LEAD || lastAnimPlayed == Motion::ATTACK_CHARGE;
  if (!charged && next != Motion::RECEIVE_DAMAGE) return;
  constexpr float tenFrames = 1 / 6.f;
  if (currentSound && currentSound->IsPlaying() && currentSound->clip == lastPlayedClip) currentSound->Stop(tenFrames);
}

SCENE_NAMES(CharAudioController)
