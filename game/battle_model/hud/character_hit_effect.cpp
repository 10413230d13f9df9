#include "game/battle_model/hud/character_hit_effect.h"

#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/sorting_layer_order.h"

void CharacterHitEffect::OnCreate() {
  for (auto effect : node->AllInChildren<Particles>(true)) {
    effect->order = EFFECT_OVER_CHARACTER;
    particles.push_back(effect);
  }
}

void CharacterHitEffect::OnEnable() {
  Listen(Model::Model_Events::Instance().OnComboPop, &CharacterHitEffect::OnPlayerMessage);
}

void CharacterHitEffect::OnPlayerMessage(Model::PlayerMessage message) {
  if (message.HitCount <= 2 || BattleSide::IsOnSide(!isLeft, message.PlayerID)) return;
  for (auto& effect : particles) effect->Play();
}

SCENE_NAMES(CharacterHitEffect, isLeft)
