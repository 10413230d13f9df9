// The buttons for the game services: signs in to them, opens their lists, and tells them what the player has reached.
#pragma once
#include "engine/core/component.h"

class GPGDemo1 : public Component {
public:
  void LogIn();
  void OnLogOut();
  void OnShowLeaderBoard();
  void OnShowAchievements();
  void OnAddScoreToLeaderBorad();  // scores and achievements; nothing while nobody is signed in
  void OnUpdateAchievements();
  void onWarningCrossClicked();

private:
  void ShowNotLoginWarning();
  void SignInThenShow();

  Ref<Node> warningMessage;

  SCENE_COMPONENT(GPGDemo1, Component)
};
