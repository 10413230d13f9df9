// The hub's page for the player's avatar and title, as other players see them.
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
  float fadeOutValue = 0.85f;             // opacity of the avatar or the title, whichever isn't being chosen
  int originAvatar = 0, originTitle = 0;  // the selection when the page was opened

  SCENE_COMPONENT(NetworkUI_CustomizationMenu, NetworkUIMenu)
};
