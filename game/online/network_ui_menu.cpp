#include "game/online/network_ui_menu.h"

#include "engine/ui/toggle.h"
#include "game/economy/shop/music_selection_controller.h"
#include "game/economy/shop/stage_music_selection.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/loading_screen_controller.h"

void NetworkUIMenu::CheckSettings() {
  m_BackgroundGradient.Brightness = std::max(m_BackgroundGradient.Brightness, 1.0f);
}

void NetworkUIMenu::OnCreate() {
  if (LoadingScreenController::isShowing)
    LoadingScreenController::OnFlyOutDone->Add(this, &NetworkUIMenu::AnimateCharacters);
}

void NetworkUIMenu::Show() {
  node->SetActive(true);
  AnimateCharacters();
  if (bgm) GameAudio::SwitchMusic(bgm.Get(), 0, 0);
  OnShow();
}

void NetworkUIMenu::Hide() {
  if (!IsShowing()) return;
  OnHide();
  node->SetActive(false);
}

void NetworkUIMenu::AnimateCharacters() {
  if (!m_CharacterAnimation) return;
  Stop(&NetworkUIMenu::AnimateWithDelay);
  Start(&NetworkUIMenu::AnimateWithDelay);
}

Routine NetworkUIMenu::AnimateWithDelay() {
  m_CharacterAnimation->Initialize();
  co_await Seconds{m_CharacterAnimationAnimationDelay};
  m_CharacterAnimation->Animate();
}

void NetworkUI_StatsMenu::OnShow() { playerButton->Set(true); }

void NetworkUI_StageSelectMenu::Apply() {
  stageSelection->Apply();
  musicSelection->Apply();
}

SCENE_NAMES(NetworkUIMenu, m_MenuType, m_MenuTitle, m_MenuDescription, m_CharacterAnimation,
            m_CharacterAnimationAnimationDelay, m_BackgroundGradient, bgm)
SCENE_NAMES(NetworkUI_MainMenu)
SCENE_NAMES(NetworkUI_StatsMenu, playerButton)
SCENE_NAMES(NetworkUI_StageSelectMenu, stageSelection, musicSelection, Apply)
