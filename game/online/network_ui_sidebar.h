// The side bar of the online hub: a row for each page, with a white marker on the current one. It is disabled during a
// search. Back opens the main page, and from there the title.
#pragma once
#include <array>

#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/online/network_ui_controller.h"

class NetworkUISidebar : public Component {
public:
  using MenuType = NetworkUIController::MenuType;

  void SelectMenu(MenuType iMenu);
  void Back();
  void BackToTitle();

  void OnCreate() override;
  void OnEnable() override;
  void OnLateFrame() override;

private:
  struct Row {
    MenuType menu;
    Button* button;
  };
  std::array<Row, 6> Rows() const;
  Button* RowOf(MenuType menu) const;
  void SetHover(Button* chosen);
  void OnNetworkProcessInteractableChanged(bool enable);

  Ref<NetworkUIController> m_NetworkUIController;
  Ref<Image> m_SelectedMenuHoverImage;
  Ref<Button> m_CasualMenuButton, m_RankedMenuButton, m_LeaderboardsMenuButton, m_CustomizationMenuButton,
      m_StatsModeButton, m_StageMenuButton;
  Ref<Button> m_BackButton;
  MenuType m_LastMenu = MenuType::Main, m_CurrentMenu = MenuType::Main;
  Tween HoverMove, HoverFade;

  SCENE_COMPONENT(NetworkUISidebar, Component)
};
