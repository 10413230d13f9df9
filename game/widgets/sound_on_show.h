// Plays a sound effect each time its node is shown.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"

class SoundOnShow : public Component {
public:
  Ref<Clip> sound;
  void OnEnable() override;

  SCENE_COMPONENT(SoundOnShow, Component)
};
