// The page of the online hub on which players choose what others see of them: the card's picture or its title, and the
// grid that belongs to it.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/toggle.h"
#include "game/online/network_ui_menu.h"

class NetworkUI_CustomizationMenu : public NetworkUIMenu {
public:
  void OnEnable() override;

private:
  void SelectMainSlot(bool);
  void OnShow() override;
  void OnHide() override;

  Ref<Toggle> avatarButton, titleButton;
  Ref<Group> m_Avatar, m_TitleTransparency;
  float fadeOutValue = 0.85f;             // of what isn't being chosen
  int originAvatar = 0, originTitle = 0;  // worn when the page was opened

  SCENE_COMPONENT(NetworkUI_CustomizationMenu, NetworkUIMenu)
};
