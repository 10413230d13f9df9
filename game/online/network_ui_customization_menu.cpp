#include "game/online/network_ui_customization_menu.h"

#include "engine/core/log.h"
#include "engine/motion/moves.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void NetworkUI_CustomizationMenu::OnEnable() {
  Listen(avatarButton->changed, &NetworkUI_CustomizationMenu::SelectMainSlot);
  SelectMainSlot(true);
}

void NetworkUI_CustomizationMenu::SelectMainSlot(bool) {
  auto show = [this](Group* slot, bool chosen) {
    KillTweens(slot);  // the player may switch quickly
    Fade(slot, chosen ? 1 : fadeOutValue, chosen ? 0.1f : 0.15f);
  };
  show(m_Avatar.Get(), avatarButton->on);
  show(m_TitleTransparency.Get(), titleButton->on);
}

void NetworkUI_CustomizationMenu::OnShow() {
  auto& settings = UserDataDictionary::Settings();
  originAvatar = settings.SelectedAvatar, originTitle = settings.SelectedTitle;
}

void NetworkUI_CustomizationMenu::OnHide() {
  auto& settings = UserDataDictionary::Settings();
  if (originAvatar != settings.SelectedAvatar || originTitle != settings.SelectedTitle)
    LogInfo("Avatar or title has changed");
}

SCENE_NAMES(NetworkUI_CustomizationMenu, avatarButton, titleButton, m_Avatar, m_TitleTransparency, fadeOutValue)
