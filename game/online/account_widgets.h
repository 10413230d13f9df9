// Small parts of menus: what only signed-in players see, the game's social page, and the gate before ranked matches.
#pragma once
#include "engine/ui/button.h"
#include "game/foundation/game_mode.h"

class mainTitle;

class HiddenIfNotLogin : public Component {  // decides each time it is shown; the mode has the last word
public:
  void OnEnable() override;

private:
  bool hiddenIfNotLogin = false, hiddenForGameMode = true;
  GameMode targetMode = GameMode::QUICK_PLAY;

  SCENE_COMPONENT(HiddenIfNotLogin, Component)
};

class FacebookPage : public Component {  // the game's page there, in the network's own app or else in the browser
public:
  void OnEnable() override;

private:
  void OnClickButton();
  Routine OpenFacebookPage();
  void LeaveApp() { leftApp = true; }

  std::string facebookPageID;
  Ref<Button> facebookButton;
  bool leftApp = false;

  SCENE_COMPONENT(FacebookPage, Component)
};

class InternetGameVersionCheckButton : public Component {  // only games that are new enough get to the internet lobby
public:
  void OnEnable() override;

private:
  void CheckVersion();

  Ref<mainTitle> mainTitleScript;
  Ref<Button> targetButton;

  SCENE_COMPONENT(InternetGameVersionCheckButton, Component)
};
