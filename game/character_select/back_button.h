// The back button of screens before a battle, also for the phone's back key.
#pragma once
#include "game/widgets/back_key.h"

class BackButton : public BackKey {
public:
  std::string scene;  // none: the title that the player came from

  void Leave();

  void OnEnable() override;

  SCENE_COMPONENT(BackButton, BackKey)
};
