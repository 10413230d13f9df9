// Buttons that lead somewhere: to another scene, or to a page in the browser.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/ease.h"
#include "engine/ui/button.h"

class ButtonToScene : public Component {
public:
  std::string nextScene;

  void OnCreate() override;
  void OnEnable() override { Listen(btn->click, &ButtonToScene::OnClick); }

private:
  void OnClick();
  void CheckVersion();
  void Leave();

  std::vector<Ref<Node>> objectsToScaleOut;  // shrink away first
  bool checkConnetionBeforeAction = false, checkVersionBeforeAction = false;
  Ease ease = Ease::InBack;
  float duration = 0.5f;
  Ref<Button> btn;

  SCENE_COMPONENT(ButtonToScene, Component)
};

class ButtonToUrl : public Component {  // in another network's own app where there is one, else in the browser
public:
  void OnEnable() override;

private:
  void OnClick();
  Routine Open();
  void LeaveApp() { leftApp = true; }

  std::string url;      // "/..." is a page of our own server
  std::string appLink;  // may be empty
  bool leftApp = false;

  SCENE_COMPONENT(ButtonToUrl, Component)
};
