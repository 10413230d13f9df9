// Players who follow the game on a social network get IKA_BOXER. The network's page shows a PIN that they enter here.
#pragma once
#include "engine/ui/label.h"
#include "engine/ui/text_field.h"
#include "game/foundation/dynamic_panel.h"

class FollowCanvas : public DynamicUISingleton<FollowCanvas> {
public:
  void OpenPage();  // opens the network's page in the browser
  void OnPinConfirmButtonClick();

  void OnShow() override;

private:
  void Reset();
  void Fail(const char* message);

  Ref<TextField> pinInputField;
  Ref<Button> pinConfirmButton, pageButton;
  std::string request;  // the social network's id for this attempt to follow the game; empty until it has responded

  SCENE_COMPONENT(FollowCanvas, DynamicUISingleton<FollowCanvas>)
};

class TwitterFollowButton : public Component {  // on a button: opens the FollowCanvas
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &TwitterFollowButton::OnClick); }

private:
  void OnClick() { FollowCanvas::Show(); }

  SCENE_COMPONENT(TwitterFollowButton, Component)
};
