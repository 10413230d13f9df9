#include "game/tutorial/tutorial_data_manager.h"

#include "engine/core/global.h"
#include "engine/scene/scene.h"
#include "game/foundation/not_yet.h"

static Global<std::string> next;

const std::string& TutorialDataManager::NextScene() { return next.value; }

void TutorialDataManager::LoadBasicTutorial(const std::string& nextScene, bool, bool, bool) {
  NotYet("the lessons");
  next = nextScene;
  LoadScene("InteractiveTutorialAdvanced");
}
