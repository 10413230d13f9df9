// A page of the online hub: the words and the light that belong to it, its music, and who flies in when it is shown.
// Pages with a title of their own do without the player's small card.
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
  Ref<NetworkUICharacterAnimation> m_CharacterAnimation;  // may be missing
  float m_CharacterAnimationAnimationDelay = 0;
  Ref<Clip> bgm;  // none: what plays goes on

  SCENE_COMPONENT(NetworkUIMenu, Component)
};

class NetworkUI_MainMenu : public NetworkUIMenu {
  SCENE_COMPONENT(NetworkUI_MainMenu, NetworkUIMenu)
};

class Toggle;

class NetworkUI_StatsMenu : public NetworkUIMenu {  // opens with the player's own records each time
  void OnShow() override;

  Ref<Toggle> playerButton;

  SCENE_COMPONENT(NetworkUI_StatsMenu, NetworkUIMenu)
};

class MusicSelectionController;
class SingleStageSelectionMenu;

class NetworkUI_StageSelectMenu : public NetworkUIMenu {
public:
  void Apply();  // and back to the page before

private:
  Ref<SingleStageSelectionMenu> stageSelection;
  Ref<MusicSelectionController> musicSelection;

  SCENE_COMPONENT(NetworkUI_StageSelectMenu, NetworkUIMenu)
};
