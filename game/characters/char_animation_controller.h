// A fighter in the world, on two sprites: callers ask for a movement, and it decides whether that may interrupt what
// plays, leads from one movement into the next, and tells by its flags how far it is.
#pragma once
#include "engine/core/component.h"
#include "engine/graphics/sprite.h"
#include "game/battle_model/model/game_result.h"
#include "game/characters/animation_data.h"

class CharacterBundle;

class CharAnimationController : public Component {
public:
  Ref<Sprite> image_Body, image_FX;  // the fighter, and effects over it
  bool rightSideOfScreen = true;     // pictures face left; on the left side they are mirrored
  bool autoSetLayer = true;          // SetSortingLayer may change its drawing order

  void RetrieveCharacterBundle(CharacterNameID character);
  Routine LoadAnimations_Gameplay();
  Routine LoadAnimations_CharacterSelect() { return LoadAnimations_Gameplay(); }

  // Ignored when what plays is more important, unless forced.
  void PlayAnimation(CharacterAnimationName newAnimName, bool forceOverride);
  const AnimationData* GetAnimation(CharacterAnimationName animName) const;  // null when the character has none
  float GetAnimationDuration(CharacterAnimationName anim) const;             // seconds
  static int GetAnimationPriorityValue(CharacterAnimationName anim);

  void SetSideOfScreen(bool rightSide);
  void SetSortingLayer(int order);
  void SetLosePoseInked();  // and stays so
  void SetColor(Color color) { image_Body->color = image_FX->color = color; }
  void Clear();

  CharacterNameID charID = CharacterNameID::UNKNOWN;
  CharacterAnimationName currentAnimationName = CharacterAnimationName::IDLE;
  bool animationsLoaded = false;                                 // nothing plays before
  bool pause = false;                                            // holds its picture; every new movement goes on
  bool rozazOr = false;                                          // shots follow each other without a pause
  bool attackAnimEnded = false, receiveDamageAnimEnded = false;  // for callers to clear

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  const AnimationData* Choose(CharacterAnimationName& name) const;
  void ShowBody(size_t frame);
  void ShowEffect(size_t frame);
  void TriggerEffects();
  void AdvanceEffects();
  void AdvanceBody();
  void End();
  void Place(Sprite& layer) const;
  void OnGameResult(Model::GameResult result, bool afterFinished);

  Ref<CharacterBundle> bundle;
  const AnimationData* currentAnimation = nullptr;  // of the bundle
  size_t currentAnimationIndex = 0, currentAnimationIndex_FX = 0;
  float currentBodyTime = 0, currentFXTime = 0;  // left of each picture
  bool hasFX = false;

  SCENE_COMPONENT(CharAnimationController, Component)
};
