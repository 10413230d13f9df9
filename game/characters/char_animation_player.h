// What plays a character: callers ask for a movement, and it decides whether that may interrupt what plays, leads from
// one movement into the next, and tells by its flags how far it is. It stands on two layers, the character and effects
// over it: sprites in the world (char_animation_controller.h) or images of the interface (..._physical.h).
#pragma once
#include "engine/core/component.h"
#include "game/characters/char_audio_controller.h"

class CharAnimationPlayer : public Component {
public:
  bool rightSideOfScreen = true;  // pictures face left; on the left side they are mirrored

  void RetrieveCharacterBundle(CharacterNameID charNameID);  // then start one of the next two
  Routine LoadAnimations_Gameplay();
  Routine LoadAnimations_CharacterSelect();  // only what selection screens show

  // Ignored when what plays is more important, unless forced.
  void PlayAnimation(CharacterAnimationName newAnimName, bool forceOverride);
  virtual const AnimationData* GetAnimation(CharacterAnimationName animName) const;  // null when there is none
  float GetAnimationDuration(CharacterAnimationName anim) const;                     // seconds
  virtual int GetAnimationPriorityValue(CharacterAnimationName anim) const;

  virtual void SetSideOfScreen(bool rightSide) = 0;
  void SetScale(float x, float y);
  void SetPosition(float x, float y) { node->SetWorldPosition({x, y}); }
  virtual void SetLosePoseInked();

  CharacterNameID charID = CharacterNameID::UNKNOWN;
  Ref<CharacterAssetLoader> assetLoader;
  CharacterAllAnimations charAllAnims{};
  CharacterAnimationName currentAnimationName = CharacterAnimationName::IDLE;
  size_t currentAnimationIndex = 0;
  bool animationsLoaded = false;                                 // nothing plays before
  bool pause = false;                                            // holds its picture; every new movement goes on
  bool rozazOr = false;                                          // shots follow each other without a pause
  bool attackAnimEnded = false, receiveDamageAnimEnded = false;  // for callers to clear

  void OnCreate() override;
  void OnFrame() override;

protected:
  enum class Layer { Body, FX };
  virtual void Show(Layer layer, Picture* picture) = 0;
  virtual void LayOut() {}         // after another movement or effect began
  virtual void FitTo(Picture&) {}  // its first picture, once it is loaded

  virtual bool Admits(CharacterAnimationName next) const;
  virtual const AnimationData* Choose(CharacterAnimationName& name) const;  // null: nothing changes
  virtual bool FreezesByItself() const { return true; }                     // after an attack or a hit
  virtual bool KeepsLastEffect() const { return currentAnimation->holdLastFX; }

  const AnimationData* currentAnimation = nullptr;  // of the bundle

private:
  void BeginPlaying();
  void ShowBody(size_t frame);
  void ShowEffect(size_t frame);
  void TriggerEffects();
  void EndEffects();
  void AdvanceEffects();
  void AdvanceBody();
  void End();

  Ref<CharAudioController> audioController;
  size_t currentAnimationIndex_FX = 0;
  float currentBodyTime = 0, currentFXTime = 0;  // left of each picture
  bool hasFX = false;

  SCENE_COMPONENT(CharAnimationPlayer, Component)
};
