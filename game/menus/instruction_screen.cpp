#include "game/menus/instruction_screen.h"

#include "engine/scene/scene.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/tutorial/instruction_collection.h"
#include "game/tutorial/tutorial_data_manager.h"

constexpr int leftOut = 3, pages = 13;

void InstructionScreen::OnEnable() {
  PopupCanvas::OnEnable();
  imageCounter = 0;
  Turn(0);
}

void InstructionScreen::nextButton() { Turn(1); }
void InstructionScreen::instructionBackButton() { Turn(-1); }

void InstructionScreen::PlayLesson() {
  ClosePopup();
  TutorialDataManager::LoadBasicTutorial(ActiveScene(), true, false, false);
}

void InstructionScreen::Turn(int way) {
  if (way) GameAudio::PlayButtonSound();
  int page = imageCounter + way;
  if (page == leftOut) page += way;
  if (page < 0 || page >= pages) return ClosePopup();
  imageCounter = page;
  instructionMenuBackButton->SetActive(page > 0);
  defaultImage->picture = InstructionCollection::GetById(page);
  words->text = LanguageManager::GetText("LK.Instruction." + std::to_string(page));
}

void InstructionScreenLoader::OnCreate() {
  node->Get<Button>()->click.Add(this, [] { InstructionScreen::Show(); });
}

SCENE_NAMES(InstructionScreen, defaultImage, words, instructionMenuBackButton, nextButton, instructionBackButton,
            PlayLesson)
SCENE_NAMES(InstructionScreenLoader)
