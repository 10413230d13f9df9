// For artists: plays every animation of every character. Start it with `vorlank --scene AnimationPreview`. The key R
// restarts the animation.
#pragma once
#include "engine/ui/drop_down.h"
#include "game/characters/char_animation_controller_physical.h"

class AnimationPreviewer : public Component {
public:
  void OnStart() override;
  void OnFrame() override;
  void Button_PlayFromStart();
  void Change_Animation() { Button_PlayFromStart(); }
  void Change_Character();
  void Button_ReloadCharacter() { Change_Character(); }

private:
  Ref<DropDown> DD_Animation, DD_CharID;
  Ref<CharAnimationController_Physical> animController;
  Ref<Label> phoneDebugText;
  int indexIdle = 0;

  SCENE_COMPONENT(AnimationPreviewer, Component)
};
