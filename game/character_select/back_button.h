// The back button of screens before a battle, also for the phone's back key. Where an opponent waits it asks first.
#pragma once
#include "game/widgets/back_key.h"

class BackButton : public BackKey {
public:
  Event<> leaves;
  std::string scene;  // none: the title that the player came from

  void OnEnable() override;

private:
  void OnClick();
  void Leave();

  SCENE_COMPONENT(BackButton, BackKey)
};
