// A fighter in the world: callers ask for a movement and read back how far it is. For now it stands still in one
// picture; the movements' times are kept all the same.
#pragma once
#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "game/characters/animation_data.h"

class CharAnimationController : public Component {
public:
  Ref<Sprite> image_Body, image_FX;
  bool rightSideOfScreen = true;
  bool autoSetLayer = true;

  CharacterNameID charID = CharacterNameID::UNKNOWN;
  CharacterAnimationName currentAnimationName = CharacterAnimationName::IDLE;
  bool animationsLoaded = false;  // nothing plays before
  bool pause = false, rozazOr = false;
  bool attackAnimEnded = false, receiveDamageAnimEnded = false;  // set at the end of those; callers clear them

  void RetrieveCharacterBundle(CharacterNameID character);
  Routine LoadAnimations_Gameplay();
  void PlayAnimation(CharacterAnimationName name, bool forceOverride);
  const AnimationData* GetAnimation(CharacterAnimationName name) const;
  void SetSortingLayer(int order);
  void SetLosePoseInked();

  void OnFrame() override;

private:
  float timeLeft = 0;

  SCENE_COMPONENT(CharAnimationController, Component)
};
