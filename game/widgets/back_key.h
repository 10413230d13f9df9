// Lets the phone's back key, or Escape, press a button. Panels above the screen and fields being typed in come first:
// they take the key earlier in the frame.
#pragma once
#include "engine/core/component.h"

class BackKey : public Component {
public:
  void OnLateFrame() override;

  SCENE_COMPONENT(BackKey, Component)
};
