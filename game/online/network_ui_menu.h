// Base of the online hub's pages: title, description, background colours, music, and an animated fighter. Pages with a
// title hide the player's small card.
#pragma once
#include "engine/audio/clip.h"
#include "game/characters/network_ui_character_animation.h"
#include "game/online/network_ui_controller.h"
#include "game/widgets/flashes.h"

class NetworkUIMenu : public Component {
public:
  void Show();
  void Hide();
  void AnimateCharacters();
  void ApplyGradientToMaterial(Material& material) const { m_BackgroundGradient.ApplyPropertiesToMaterial(material); }

  NetworkUIController::MenuType MenuType() const { return m_MenuType; }
  const std::string& Title() const { return m_MenuTitle; }
  const std::string& Description() const { return m_MenuDescription; }
  bool IsShowing() const { return node->Shown(); }

  void OnCreate() override;
  void CheckSettings() override;

protected:
  virtual void OnShow() {}
  virtual void OnHide() {}

  GradientInformation m_BackgroundGradient;

private:
  Routine AnimateWithDelay();

  NetworkUIController::MenuType m_MenuType = NetworkUIController::None;
  std::string m_MenuTitle, m_MenuDescription;
  Ref<NetworkUICharacterAnimation> m_CharacterAnimation;  // optional
  float m_CharacterAnimationAnimationDelay = 0;
  Ref<Clip> bgm;  // optional; without it, the current music continues

  SCENE_COMPONENT(NetworkUIMenu, Component)
};

class NetworkUI_MainMenu : public NetworkUIMenu {
  SCENE_COMPONENT(NetworkUI_MainMenu, NetworkUIMenu)
};

class Toggle;

class NetworkUI_StatsMenu : public NetworkUIMenu {  // always opens with the player's own records
  void OnShow() override;

  Ref<Toggle> playerButton;

  SCENE_COMPONENT(NetworkUI_StatsMenu, NetworkUIMenu)
};

class MusicSelectionController;
class SingleStageSelectionMenu;

class NetworkUI_StageSelectMenu : public NetworkUIMenu {
public:
  void Apply();  // saves the selection

private:
  Ref<SingleStageSelectionMenu> stageSelection;
  Ref<MusicSelectionController> musicSelection;

  SCENE_COMPONENT(NetworkUI_StageSelectMenu, NetworkUIMenu)
};
