// A fighter's voice: one of its lines for a movement, by chance. Attacks are voiced four times in ten, as a whole.
#pragma once
#include "engine/audio/audio_source.h"
#include "engine/core/global.h"
#include "game/characters/animation_data.h"

class CharacterBundle;

class CharAudioController : public Component {
public:
  static inline Global<float> audioChance_attack{0.4f};

  void Play(const CharacterBundle& bundle, CharacterAnimationName audioName, bool inkingSequence);

private:
  enum class AudioCheck { UNTESTED = 0, FAILED = 1, PASSED = 2 };
  bool Voices(CharacterAnimationName name, bool inkingSequence);

  AudioCheck attackSequence = AudioCheck::UNTESTED;
  Playing currentSound;
  CharacterAnimationName lastAnimPlayed = CharacterAnimationName::ATTACK;

  SCENE_COMPONENT(CharAudioController, Component)
};
