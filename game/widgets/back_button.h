// The back button of screens before a battle: where an opponent waits it asks first. Without a scene it leads to the
// title that the player came from.
#pragma once
#include "game/widgets/back_key.h"

class YesNoDialog;

class BackButton : public BackKey {
public:
  Event<> leaves;

  // True while a player is asked whether to leave: nobody is led into a battle meanwhile. Since the opponent waits, no
  // answer within seconds is a yes.
  static bool HoldsUp();

  void OnEnable() override;

private:
  void OnClick();
  void Leave();
  void LeaveUnanswered();

  Ref<YesNoDialog> question;

  SCENE_COMPONENT(BackButton, BackKey)
};
