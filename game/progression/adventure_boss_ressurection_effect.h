// The effect when the defeated boss is revived: flashes, bubbles that rise from under him, and his attack pose.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/graphics/effects/particles.h"
#include "game/battle_model/model/game_result.h"
#include "game/foundation/dynamic_panel.h"

class AdventureBossRessurectionEffect : public DynamicUISingleton<AdventureBossRessurectionEffect> {
public:
  static void ShowAtPlayerSide(Model::Player targetPlayer, std::function<void()> onDone);

  void PlayShowAnim() override { node->scale = {1, 1}; }
  void PlayHideAnim() override { Destroy(node); }

private:
  void Play(Model::Player targetPlayer, std::function<void()> onDone);

  Ref<Particles> bubbleEffect;
  Ref<Node> notOverYet;
  Tween lightning;
  Ref<Clip> effectSFX;

  SCENE_COMPONENT(AdventureBossRessurectionEffect, DynamicUISingleton<AdventureBossRessurectionEffect>)
};
