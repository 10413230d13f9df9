// A character's movements: lists of timed pictures, one for each of the 17 states that callers ask for.
// Bundles hold them (character_bundle.h); players show them and nobody changes them.
#pragma once
#include "engine/graphics/picture.h"
#include "engine/motion/ease.h"
#include "game/foundation/character_name_id.h"

// A _LEAD state leads into the one without that word.
enum class CharacterAnimationName {
  ATTACK = 0,
  ATTACK_CHARGE_LEAD = 1,
  ATTACK_CHARGE = 2,
  DEFENCE = 3,
  DEFENCE_CHARGE_LEAD = 4,
  DEFENCE_CHARGE = 5,
  DRAW_LEAD = 6,
  DRAW = 7,
  IDLE = 8,
  LOSE_LEAD = 9,
  LOSE = 10,
  POST_ATTACK = 11,
  POST_RECEIVE_DAMAGE = 12,
  RECEIVE_DAMAGE = 13,
  RECEIVE_DAMAGE_LOSE = 14,
  WIN_LEAD = 15,
  WIN = 16,
};
SCENE_ENUM(CharacterAnimationName, ATTACK, ATTACK_CHARGE_LEAD, ATTACK_CHARGE, DEFENCE, DEFENCE_CHARGE_LEAD,
           DEFENCE_CHARGE, DRAW_LEAD, DRAW, IDLE, LOSE_LEAD, LOSE, POST_ATTACK, POST_RECEIVE_DAMAGE, RECEIVE_DAMAGE,
           RECEIVE_DAMAGE_LOSE, WIN_LEAD, WIN)
inline constexpr size_t characterAnimationCount = CountOf(CharacterAnimationName());

enum class CharacterAnimationFrameEnd { NONE = 0, LOOP = 1 };  // NONE: the player decides by state
SCENE_ENUM(CharacterAnimationFrameEnd, NONE, LOOP)

struct AnimationFrameData {
  Ref<Picture> sprite;
  float duration = 0.1f;    // seconds, at speed 1
  float timeFromStart = 0;  // for tools; players don't read it
  std::string ToString() const;
};

struct AnimationEffectFrameData : AnimationFrameData {
  int baseFrameIndex = -1;  // the body frame that starts the effects; only that of the first one counts
  std::string ToString() const;
};

class AnimationData : public Asset {
public:
  static constexpr float MIN_ANIMATION_SPEED = 0.1f;

  CharacterNameID characterName = CharacterNameID::IKA_ARTIST;
  CharacterAnimationName animationName = CharacterAnimationName::ATTACK;
  float speed = 1;
  CharacterAnimationFrameEnd frameEndType = CharacterAnimationFrameEnd::NONE;
  std::vector<AnimationFrameData> bodyFrameData;      // at least one
  std::vector<AnimationEffectFrameData> fxFrameData;  // shown over the body; often none
  bool holdLastFX = false;

  std::string ToString() const;
};

struct AnimeEaseData {
  Ease ease = Ease::Unset;
  float duration = 0.5f;
};
SCENE_RECORD(AnimeEaseData, ease, duration)
