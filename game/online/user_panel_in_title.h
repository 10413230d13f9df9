// The signed-in player on the menu screens: avatar, name and points; a click opens the results and the logout button.
// Place content/Accounts/UserPanelInTitle last among its siblings, so that it covers them when open.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"

class CustomTitle;
class NameText;

class UserPanelInTitle : public Component {  // updates twice a second
public:
  void Logout();  // asks for confirmation
  void EnableLogout(bool enable);

  void OnEnable() override;
  void OnDisable() override;

private:
  void RefreshAvatarAndTitle();
  void RefreshData();
  void OfferLogout() { EnableLogout(true); }
  static void SaveThenLeave();
  static void Leave();

  // Best score on any stage of the adventure; the best score in the player's record is only for ranked matches.
  int bestOnStage = 0;
  Ref<Image> avatar;
  Ref<NameText> nameTxt;
  Ref<Label> ppTxt, highScoreTxt;
  Ref<Label> winCount, loseCount, drawCount;  // each is optional
  Ref<CustomTitle> title;                     // optional
  Ref<Button> logoutButton;                   // optional
  Ref<Node> savingText;                       // shown until the logout button appears

  SCENE_COMPONENT(UserPanelInTitle, Component)
};

class UserPanelWithPP : public Component {  // name and points only; updates when shown
public:
  void OnEnable() override;

private:
  Ref<NameText> nameTxt;
  Ref<Label> ppTxt;

  SCENE_COMPONENT(UserPanelWithPP, Component)
};
