// Brings a menu's characters in each time its node is shown.
#pragma once
#include "game/menus/network_ui_character_animation.h"

class InkBrushArtAnimationPlayer : public Component {
public:
  Ref<NetworkUICharacterAnimation> characterAnimController;

  void PlayAnimation() { characterAnimController->Animate(); }
  void OnEnable() override { PlayAnimation(); }

  SCENE_COMPONENT(InkBrushArtAnimationPlayer, Component)
};
