// A sound that comes each time this is shown, unless the player wants no effects.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"

class HeardWhenShown : public Component {
public:
  Ref<Clip> sound;
  void OnEnable() override;

  SCENE_COMPONENT(HeardWhenShown, Component)
};
