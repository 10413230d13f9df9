// Lets the phone's back key, or Escape, press a button. Panels above the screen and fields being typed in come first:
// they take the key earlier in the frame.
#pragma once
#include "engine/core/component.h"

class Button;

class BackKey : public Component {
public:
  Ref<Button> button;  // none: its own node's

  void OnLateFrame() override;

  SCENE_COMPONENT(BackKey, Component)
};
