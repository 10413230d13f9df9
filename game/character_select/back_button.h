// The back button of screens before a battle, also for the phone's back key.
#pragma once
#include "engine/core/component.h"

class BackButton : public Component {
public:
  std::string scene;  // none: the title that the player came from

  void Leave();

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

  SCENE_COMPONENT(BackButton, Component)
};
