#include "game/battle_model/hud/view_panel_pause.h"

#include "engine/scene/scene.h"
#include "game/battle_model/view/model_manager.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/not_yet.h"
#include "game/player_data/user_data_dictionary.h"

void View_Panel_Pause::OnCreate() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  const bool online = IsOnline(mode);
  button_Pause->SetActive(!online);
  button_CharacterSelect->SetActive(mode == GameMode::PVP_LOCAL);
}

void View_Panel_Pause::OnFrame() {  // nobody leaves the finisher
  auto manager = Model_Manager::Instance();
  if (manager && manager->Model->RozAzOr_CurrentPhase != Model::Model_Core::RozAzOr_Phase::NA)
    button_Pause->SetActive(false);
}

void View_Panel_Pause::ShowSwitches() {
  auto& settings = UserDataDictionary::Settings();
  button_Music->picture = settings.MusicEnabled ? sprite_Music_On : sprite_Music_Off;
  button_SoundFX->picture = settings.SoundEnabled ? sprite_SoundFX_On : sprite_SoundFX_Off;
}

void View_Panel_Pause::Button_Pause() {
  GameAudio::PlayButtonSound();
  ShowSwitches();
  Panel_Pause->SetActive(true);
  Model_Manager::Instance()->Enable(false);
}

void View_Panel_Pause::Button_Play() {
  GameAudio::PlayButtonSound();
  Panel_Pause->SetActive(false);
  Model_Manager::Instance()->Enable(true);
}

// ---- Leaving: only after a yes

static void Ask(const char* title, std::function<void()> yes) {
  GameAudio::PlayButtonSound();
  DialogManager::ShowConfirmDialog(title, "LK.AreYouSure", "LK.Yes", "LK.No", std::move(yes));
}

static void Go(const std::string& scene, float delay) {
  if (HasScene(scene)) return AsyncSceneLoader::LoadWithLoadingScreen(scene, delay, true);
  NotYet("the scene " + scene);
  LoadScene(ActiveScene());
}

void View_Panel_Pause::Button_Restart() {
  Ask("LK.Pause.Restart", [] {
    auto& mode = *Character_GlobalInfo::gameMode;
    if (mode == GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION) mode = GameMode::ADVENTURE_NORMAL;
    if (Character_GlobalInfo::IsAdventureMode() || mode == GameMode::PVP_LOCAL) Go(ActiveScene(), 0);
  });
}

void View_Panel_Pause::Button_CharacterSelect() {
  Ask("LK.ReturnMsgCharacterSelect", [] { Go("CharacterSelect", 0); });
}

void View_Panel_Pause::Button_PreviousMenu() {
  const bool local = Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL;
  Ask(local ? "LK.ReturnMsgTitleScreen" : "LK.ReturnMsgMenu", [] {
    if (Character_GlobalInfo::IsAdventureMode()) return Go("Scene_LoadLevels", 2);
    if (Character_GlobalInfo::isOfflineMode) return Go("OfflineTitleScreen", 0);
    Go(Character_GlobalInfo::gameMode == GameMode::QUICK_PLAY ? "QuickPlay" : "Menu_Title_Screen", 0);
  });
}

void View_Panel_Pause::Button_Music() {
  GameAudio::PlayButtonSound();
  auto& on = UserDataDictionary::Settings().MusicEnabled;
  on = !on;
  ShowSwitches();
}

void View_Panel_Pause::Button_SoundFX() {
  GameAudio::PlayButtonSound();
  auto& on = UserDataDictionary::Settings().SoundEnabled;
  on = !on;
  ShowSwitches();
}

SCENE_NAMES(View_Panel_Pause, Panel_Pause, button_Pause, button_CharacterSelect, button_Music, button_SoundFX,
            sprite_Music_On, sprite_Music_Off, sprite_SoundFX_On, sprite_SoundFX_Off, Button_Pause, Button_Play,
            Button_Restart, Button_CharacterSelect, Button_PreviousMenu, Button_Music, Button_SoundFX)
