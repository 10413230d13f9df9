// The back button of screens before a battle: where an opponent waits it asks first. Without a scene it leads to the
// title that the player came from.
#pragma once
#include "game/widgets/back_key.h"

class BackButton : public BackKey {
public:
  Event<> leaves;

  void OnEnable() override;

private:
  void OnClick();
  void Leave();

  SCENE_COMPONENT(BackButton, BackKey)
};
