// A character's voice: plays a random clip for each animation. Only 40% of all attacks have a voice: each is either
// silent or voiced from its beginning to its end.
#pragma once
#include "engine/audio/audio_source.h"
#include "engine/core/global.h"
#include "game/characters/character_asset_loader.h"

class CharAudioController : public Component {
public:
  static inline Global<float> audioChance_attack{0.4f};

  Routine LoadAudio_Gameplay(Ref<CharacterAssetLoader> assetLoader);
  Routine LoadAudio_CharacterSelect(Ref<CharacterAssetLoader> assetLoader);  // loads only the voice for victories

  void Play(CharacterAnimationName audioName, bool inkingSequence);

  CharacterAudio allAudio;
  bool audioLoaded = false;

private:
  enum class AudioCheck { UNTESTED = 0, FAILED = 1, PASSED = 2 };
  bool DecidesToSpeak(CharacterAnimationName name, bool inkingSequence);
  void StopClipBefore(CharacterAnimationName next);

  AudioCheck attackSequence = AudioCheck::UNTESTED;
  Ref<AudioSource> currentSound;
  Ref<Clip> lastPlayedClip;
  CharacterAnimationName lastAnimPlayed = CharacterAnimationName::ATTACK;

  SCENE_COMPONENT(CharAudioController, Component)
};
