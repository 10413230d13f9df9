// The click of buttons and toggles.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"
#include "engine/ui/toggle.h"

class ButtonSound : public Component {  // a button that is off answers too: it shakes its head
public:
  void OnStart() override;
  void Refuse();

private:
  Tween shake;

  SCENE_COMPONENT(ButtonSound, Component)
};

class ToggleButtonSound : public Component {
public:
  bool playWhenOn = true, playWhenOff = false;

  void OnEnable() override;
  void OnStart() override { Call(&ToggleButtonSound::EnableSFX, 0.5f); }

private:
  void EnableSFX() { canPlaySFX = true; }  // what changes while a screen opens makes no sound
  void OnChanged(bool on);

  bool canPlaySFX = false;

  SCENE_COMPONENT(ToggleButtonSound, Component)
};
