// The signed-in player on the menu screens: face, name and points, and behind them the results so far and the way out.
// Place content/Accounts/UserPanelInTitle as the last of its neighbours: what it unfolds covers them.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"

class CustomTitle;
class NameText;

class UserPanelInTitle : public Component {  // reads the player's record again and again while it is shown
public:
  void Logout();  // asks first
  void EnableLogout(bool enable);

  void OnEnable() override;
  void OnDisable() override;

private:
  void RefreshAvatarAndTitle();
  void RefreshData();
  void OfferLogout() { EnableLogout(true); }
  static void SaveThenLeave();
  static void Leave();

  int bestOnStage = 0;  // in the adventure; the record's own best score counts ranked matches only
  Ref<Image> avatar;
  Ref<NameText> nameTxt;
  Ref<Label> ppTxt, highScoreTxt;
  Ref<Label> winCount, loseCount, drawCount;  // each may be missing
  Ref<CustomTitle> title;                     // may be missing
  Ref<Button> logoutButton;                   // may be missing
  Ref<Node> savingText;                       // seen until the button is

  SCENE_COMPONENT(UserPanelInTitle, Component)
};

class UserPanelWithPP : public Component {  // only name and points, as they are when it is shown
public:
  void OnEnable() override;

private:
  Ref<NameText> nameTxt;
  Ref<Label> ppTxt;

  SCENE_COMPONENT(UserPanelWithPP, Component)
};
