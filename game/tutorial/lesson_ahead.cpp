#include "game/tutorial/lesson_ahead.h"

#include "game/foundation/async_scene_loader.h"
#include "game/tutorial/tutorial_data_manager.h"

void LessonAhead::GoOn() { AsyncSceneLoader::LoadWithLoadingScreen(TutorialDataManager::NextScene()); }

SCENE_NAMES(LessonAhead, GoOn)
