#include "game/characters/char_animation_controller_physical.h"

#include "game/player_data/character_data.h"

using Motion = CharacterAnimationName;

void CharAnimationController_Physical::Show(Layer layer, Picture* picture) {
  (layer == Layer::Body ? image_Body : image_FX)->picture = picture;
}

// ---- Animations: a defeated fighter plays IDLE until another animation is requested

const AnimationData* CharAnimationController_Physical::GetAnimation(Motion animName) const {
  return animName == Motion::RECEIVE_DAMAGE_LOSE ? nullptr : CharAnimationPlayer::GetAnimation(animName);
}

int CharAnimationController_Physical::GetAnimationPriorityValue(Motion anim) const {
  return anim == Motion::RECEIVE_DAMAGE_LOSE ? 0 : CharAnimationPlayer::GetAnimationPriorityValue(anim);
}

const AnimationData* CharAnimationController_Physical::FindAnimationOrFallback(Motion& name) const {
  if (name == Motion::RECEIVE_DAMAGE_LOSE) return GetAnimation(Motion::IDLE);
  auto found = CharAnimationPlayer::FindAnimationOrFallback(name);
  return found ? found : currentAnimation;  // the current animation continues, but counts as the requested one
}

// ---- Size and position

void CharAnimationController_Physical::SetSideOfScreen(bool rightSide) {
  rightSideOfScreen = rightSide;
  float& x = node->scale.x;
  x = rightSide ? std::abs(x) : -std::abs(x);
}

void CharAnimationController_Physical::SetSizeBasedOnSprite(const Picture& sprite) {
  constexpr float unitsOfCanvas = 72;  // UI units per world unit
  node->rect->size += sprite.Size() * unitsOfCanvas - node->LocalBox().Size();
  for (auto& layer : {image_Body, image_FX}) {
    layer->node->rect->anchorMin = {0, 0}, layer->node->rect->anchorMax = {1, 1};
    layer->node->rect->position = layer->node->rect->size = {};
  }
  SetupCharacterOffset();
}

void CharAnimationController_Physical::SetupCharacterOffset() {
  auto data = CharacterDataManager::Get(charID);
  if (!data) return;
  for (auto& layer : {image_Body, image_FX}) {
    layer->node->rect->position = data->animationOffset;
    layer->node->scale = {data->scale, data->scale};
  }
}

Image* CharAnimationController_Physical::AddImage(Node& node) {
  node.rect = std::make_unique<RectPlace>(RectPlace{.anchorMin = {0, 0}, .anchorMax = {1, 1}});
  node.scale = {1, 1};
  return node.Add<Image>();
}

Routine CharAnimationController_Physical::DelaySettingAttackAnimEnded(float imageDuration) {
  co_await Seconds{0.8f * imageDuration};
  attackAnimEnded = true;
}
Routine CharAnimationController_Physical::DelaySettingRecieveDamageAnimEnded(float imageDuration) {
  co_await Seconds{0.8f * imageDuration};
  receiveDamageAnimEnded = true;
}

SCENE_NAMES(CharAnimationController_Physical, image_Body, image_FX)
