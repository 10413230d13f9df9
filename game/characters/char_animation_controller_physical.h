// A character on two images of the interface, as the preview of movements shows it. It never freezes by itself, and
// mirrors its whole node.
#pragma once
#include "engine/ui/image.h"
#include "game/characters/char_animation_player.h"

class CharAnimationController_Physical : public CharAnimationPlayer {
public:
  Ref<Image> image_Body, image_FX;  // the fighter, and effects over it

  const AnimationData* GetAnimation(CharacterAnimationName animName) const override;  // none for RECEIVE_DAMAGE_LOSE
  bool CheckAnimationExists(CharacterAnimationName animName) const { return GetAnimation(animName); }
  int GetAnimationPriorityValue(CharacterAnimationName anim) const override;

  void SetSideOfScreen(bool rightSide) override;
  void SetSizeBasedOnSprite(const Picture& sprite);  // its rectangle becomes as large, its layers fill it
  void SetupCharacterOffset();
  static Image* AddImage(Node& node);  // stretched over its parent

  // Let callers go on before the movement is quite over.
  Routine DelaySettingAttackAnimEnded(float imageDuration);
  Routine DelaySettingRecieveDamageAnimEnded(float imageDuration);

protected:
  void Show(Layer layer, Picture* picture) override;
  void FitTo(Picture& first) override { SetSizeBasedOnSprite(first); }
  const AnimationData* Choose(CharacterAnimationName& name) const override;
  bool FreezesByItself() const override { return false; }
  bool KeepsLastEffect() const override { return false; }

  SCENE_COMPONENT(CharAnimationController_Physical, CharAnimationPlayer)
};
