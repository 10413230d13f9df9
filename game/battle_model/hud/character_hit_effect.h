// Stars around a fighter when the opponent pops three or more bubbles with one shot.
#pragma once
#include "engine/graphics/effects/particles.h"
#include "game/battle_model/model/player_message.h"

class CharacterHitEffect : public Component {
public:
  bool isLeft = false;

  void OnCreate() override;
  void OnEnable() override;

private:
  void OnPlayerMessage(Model::PlayerMessage message);

  std::vector<Ref<Particles>> particles;  // on this node and its children

  SCENE_COMPONENT(CharacterHitEffect, Component)
};
