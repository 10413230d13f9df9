// Following the game on another network earns IKA_BOXER: a page there shows a PIN, which the player brings back here.
#pragma once
#include "engine/ui/label.h"
#include "engine/ui/text_field.h"
#include "game/foundation/dynamic_panel.h"

class FollowCanvas : public DynamicUISingleton<FollowCanvas> {
public:
  static inline Global<Event<>> OnTwitterFollowSuccess;

  void OpenPage();  // again, for who closed it
  void OnPinConfirmButtonClick();

  void OnShow() override;

private:
  void Reset();
  void Fail(const char* message);

  Ref<TextField> pinInputField;
  Ref<Button> pinConfirmButton, pageButton;
  std::string request;  // of the network; empty: it hasn't answered

  SCENE_COMPONENT(FollowCanvas, DynamicUISingleton<FollowCanvas>)
};

class TwitterFollowButton : public Component {  // beside a fighter who comes to followers
public:
  Event<> OnTwitterFollowSuccess;

  void OnEnable() override;

private:
  void OnClick() { FollowCanvas::Show(); }
  void OnFollowed() { OnTwitterFollowSuccess.Raise(); }

  SCENE_COMPONENT(TwitterFollowButton, Component)
};
