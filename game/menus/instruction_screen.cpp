#include "game/menus/instruction_screen.h"

#include "engine/scene/scene.h"
#include "game/foundation/character_global_info.h"
#include "game/tutorial/instruction_pages.h"
#include "game/tutorial/tutorial_data_manager.h"

void InstructionScreen::OnEnable() {
  PopupCanvas::OnEnable();
  for (auto& button : lessonButtons) button->SetActive(!Character_GlobalInfo::battleIsRunning);
}

void InstructionScreen::PlayLesson() {
  ClosePopup();
  TutorialDataManager::LoadBasicTutorial(ActiveScene(), true, false, false);
}

void InstructionScreen::PlayAimingLesson() {
  ClosePopup();
  TutorialDataManager::LoadAimingLesson(ActiveScene());
}

void InstructionScreen::PlayBattleLesson() {
  ClosePopup();
  TutorialDataManager::LoadBattleLesson(ActiveScene());
}

void InstructionScreen::PlayAdvancedLesson() {
  ClosePopup();
  TutorialDataManager::LoadTutorial(true, ActiveScene(), true, false);
}

void InstructionScreenLoader::OnCreate() {
  node->Get<Button>()->click.Add(
      this, [this] { aboutFighters ? InstructionCharacterSelection::Show() : InstructionScreen::Show(); });
}

SCENE_NAMES(InstructionScreen, lessonButtons, PlayLesson, PlayAimingLesson, PlayBattleLesson, PlayAdvancedLesson)
SCENE_NAMES(InstructionScreenLoader, aboutFighters)
