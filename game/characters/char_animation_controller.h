// A character on two sprites: fighters in a battle's world. On a canvas it fills its own rectangle.
#pragma once
#include "engine/graphics/sprite.h"
#include "game/battle_model/model/game_result.h"
#include "game/characters/char_animation_player.h"

class CharAnimationController : public CharAnimationPlayer {
public:
  Ref<Sprite> image_Body, image_FX;  // the fighter, and effects over it
  bool autoSetLayer = true;          // SetSortingLayer may change its drawing order
  bool invertOffsetX3D = false;      // moves it aside the other way
  float offsetScale2D = 1;           // on a canvas, how much less the fighter is moved aside than its effects

  void SetSideOfScreen(bool rightSide) override;
  void SetSortingLayer(int order);
  void SetLosePoseInked() override;  // and stays so
  Color color() const { return image_Body->color; }
  void SetColor(Color color) { image_Body->color = image_FX->color = color; }
  void Clear();
  const AnimationData* GetCurrentAnimation() const { return currentAnimation; }

  void OnEnable() override;

protected:
  void Show(Layer layer, Picture* picture) override;
  void LayOut() override;
  bool Admits(CharacterAnimationName next) const override;

private:
  void Place(Sprite& layer, float offsetScale) const;
  void OnGameResult(Model::GameResult result, bool afterFinished);

  SCENE_COMPONENT(CharAnimationController, CharAnimationPlayer)
};
