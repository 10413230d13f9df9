#include "game/menus/offline_title_screen.h"

#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_version_check.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/foundation/not_yet.h"
#include "game/menus/quick_play_canvas.h"
#include "game/player_data/firebase_remote_config.h"
#include "services/cloud/cloud_database.h"

void OfflineTitleScreen::OnEnable() {
  Character_GlobalInfo::isOfflineMode = true;
  QuickPlayAiSettings::RemoveQuickPlayBot();
  m_practice->click.AddOnce(this, &OfflineTitleScreen::PracticeModeCliked);
  m_locakVS->click.AddOnce(this, &OfflineTitleScreen::LocalVsClicked);
}

void OfflineTitleScreen::OnDisable() {
  m_practice->click.Remove(this, &OfflineTitleScreen::PracticeModeCliked);
  m_locakVS->click.Remove(this, &OfflineTitleScreen::LocalVsClicked);
}

void OfflineTitleScreen::PracticeModeCliked() {
  GameAudio::PlayButtonSound();
  Character_GlobalInfo::gameMode = GameMode::QUICK_PLAY;
  QuickPlayAiSettings::SetupAndPlayPracticeMode();
}

void OfflineTitleScreen::LocalVsClicked() {
  GameAudio::PlayButtonSound();
  NotYet("choosing characters for two players");
  Character_GlobalInfo::gameMode = GameMode::PVP_LOCAL;
  Character_GlobalInfo::SetLeftPlayer(CharacterNameID::IKA_PRINCESS);
  Character_GlobalInfo::SetRightPlayer(CharacterNameID::TAKO_HERO);
  AsyncSceneLoader::LoadWithLoadingScreen("MVC_GameScene");
}

void OfflineTitleScreenBar::OnEnable() { loginButton->click.AddOnce(this, &OfflineTitleScreenBar::OnClickLogin); }
void OfflineTitleScreenBar::OnDisable() { loginButton->click.Remove(this, &OfflineTitleScreenBar::OnClickLogin); }

void OfflineTitleScreenBar::OnStart() {
  MainThreadDispatcher::Init();
  Start(&OfflineTitleScreenBar::checkInternetConnection);
}

Routine OfflineTitleScreenBar::checkInternetConnection() {
  while (true) {
    if (!CloudReachable()) {
      LogInfo("Error. Check internet connection!");
      Show(false);
    } else {
      FirebaseRemoteConfig::FetchRemote([self = Ref<OfflineTitleScreenBar>(this)](bool success, const std::string&) {
        if (self) self->Show(success);
      });
    }
    co_await Seconds(interval);
  }
}

void OfflineTitleScreenBar::Show(bool connected) {
  internetAvailableIndicator->SetActive(connected);
  internetNotAvailableIndicator->SetActive(!connected);
  loginButton->node->SetActive(connected);
}

void OfflineTitleScreenBar::OnClickLogin() {
  GameVersionCheck::CheckGameVersion([] {
    NotYet("choosing a game server, signing up and signing in");
    DialogManager::Show("LK.ComingSoon", "LK.ComingSoon.Accounts");
  }, false);
}

SCENE_NAMES(OfflineTitleScreen, m_practice, m_locakVS, PracticeModeCliked, LocalVsClicked)
SCENE_NAMES(OfflineTitleScreenBar, internetAvailableIndicator, internetNotAvailableIndicator, loginButton, interval)
