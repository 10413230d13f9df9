// Lets the phone's back key, or Escape, press a button. Panels above the screen and fields being typed in come first:
// they take the key earlier in the frame.
#pragma once
#include "engine/core/component.h"
#include "engine/scene/scene.h"

class Button;

class BackKey : public Component {
public:
  Ref<Button> button;    // none: its own node's
  bool leadsOn = false;  // then Enter, Space and the right arrow press it, too
  std::string scene;     // that its own button leads back to; none: who listens to it decides

  void OnEnable() override;
  void OnLateFrame() override;

private:
  void GoBack() { LoadScene(scene); }

  SCENE_COMPONENT(BackKey, Component)
};
