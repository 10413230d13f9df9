// Cancels a search, or a private match that hasn't begun.
#pragma once
#include "engine/ui/button.h"

class NetworkLobbyCloseButton : public Component {
public:
  bool shutDownNetowrk = true, reloadScene = true, disableWhenClick = true;

  void OnCreate() override { btn = Ref<Button>(node->Get<Button>()); }
  void OnEnable() override { Listen(btn->click, &NetworkLobbyCloseButton::OnClick); }

private:
  void OnClick();

  Ref<Button> btn;

  SCENE_COMPONENT(NetworkLobbyCloseButton, Component)
};
