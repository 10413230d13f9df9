// The back button of screens before a battle: where an opponent waits it asks first. Without a scene it leads to the
// title that the player came from.
#pragma once
#include "game/widgets/back_key.h"

class YesNoDialog;

class BackButton : public BackKey {
public:
  Event<> leaves;

  static BackButton* Asking();  // whose question is open; null: nobody's
  void Leave();

  void OnEnable() override;

private:
  void OnClick();

  Ref<YesNoDialog> question;

  SCENE_COMPONENT(BackButton, BackKey)
};
