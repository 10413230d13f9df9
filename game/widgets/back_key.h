// Presses a button when the player presses Escape or the phone's back key, unless an open panel or an active text field
// has already used the key in this frame.
#pragma once
#include "engine/core/component.h"
#include "engine/scene/scene.h"

class Button;

class BackKey : public Component {
public:
  Ref<Button> button;        // null: uses the button on this node
  bool forwardKeys = false;  // Enter, Space and the right arrow also press it
  std::string scene;         // the scene that the button opens; empty: the button's listeners decide

  void OnEnable() override;
  void OnLateFrame() override;

private:
  void GoBack() { LoadScene(scene); }

  SCENE_COMPONENT(BackKey, Component)
};
