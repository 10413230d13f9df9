// The back button of screens before a battle, also for the phone's back key: to the title that the player came from.
#pragma once
#include "engine/core/component.h"

class BackToTitle : public Component {
public:
  void Leave();

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

  SCENE_COMPONENT(BackToTitle, Component)
};
