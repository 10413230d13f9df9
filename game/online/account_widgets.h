// Small parts of menus that depend on who plays: what only signed-in players see, and the game's social page.
#pragma once
#include "engine/ui/button.h"
#include "game/foundation/game_mode.h"

class HiddenIfNotLogin : public Component {  // decides each time it is shown; the mode has the last word
public:
  void OnEnable() override;

private:
  bool hiddenIfNotLogin = false, hiddenForGameMode = true;
  GameMode targetMode = GameMode::QUICK_PLAY;

  SCENE_COMPONENT(HiddenIfNotLogin, Component)
};

class FacebookPage : public Component {  // in the network's own app where there is one, else in the browser
public:
  void OnClickButton() { Start(&FacebookPage::OpenFacebookPage); }

  void OnEnable() override;
  void OnDisable() override;

private:
  Routine OpenFacebookPage();
  void LeaveApp() { leftApp = true; }

  std::string facebookPageLink, facebookPageID;
  Ref<Button> facebookButton;
  bool leftApp = false;

  SCENE_COMPONENT(FacebookPage, Component)
};
