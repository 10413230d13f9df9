// The back button of screens before a battle: where an opponent waits it asks first. Without a scene it leads to the
// title that the player came from.
#pragma once
#include "game/widgets/back_key.h"

class YesNoDialog;

class BackButton : public BackKey {
public:
  Event<> leaves;

  // Who asks for the way out isn't ready: a question is open, and nobody is led into a battle. The others wait: without
  // an answer within seconds it is yes.
  static bool HoldsUp();

  void OnEnable() override;

private:
  void OnClick();
  void Leave();
  void LeaveUnanswered();

  Ref<YesNoDialog> question;

  SCENE_COMPONENT(BackButton, BackKey)
};
