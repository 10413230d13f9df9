#include "game/tutorial/tutorial_data_manager.h"

#include "engine/core/global.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/progression/ways_on.h"

static constexpr const char* LESSON = "InteractiveTutorialAdvanced";

static Global<std::string> next{"Menu_Title_Screen"};
static Global<bool> asksForHand{true};

void TutorialDataManager::LoadBasicTutorial(const std::string& nextScene, bool showLoadingScreen, bool selectionHand,
                                            bool preload) {
  next = nextScene.empty() ? "Menu_Title_Screen" : nextScene;
  asksForHand = selectionHand;
  if (preload) AsyncSceneLoader::PreloadScene(LESSON);
  else if (selectionHand) AsyncSceneLoader::Load(LESSON, 0, showLoadingScreen, showLoadingScreen);
  else StartBattle();
}

bool TutorialDataManager::AsksForHand() { return asksForHand; }

void TutorialDataManager::StartBattle() {
  QuickPlayAiSettings::RemoveQuickPlayBot();  // nobody shoots back
  Character_GlobalInfo::gameMode = GameMode::TUTORIAL;
  Character_GlobalInfo::SetMainPlayer(CharacterNameID::TAKO_HERO);
  Character_GlobalInfo::SetOpponentPlayer(CharacterNameID::SPECIAL_UFA);
  AsyncSceneLoader::LoadWithLoadingScreen("MVC_GameScene");
}

void TutorialDataManager::GoOn() {
  const std::string scene = std::exchange(*next, "");
  AsyncSceneLoader::LoadWithLoadingScreen(scene.empty() ? TitleScene() : scene);
}
