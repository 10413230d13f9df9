#include "game/tutorial/lesson_ahead.h"

#include "game/foundation/async_scene_loader.h"

void LessonAhead::GoOn() { AsyncSceneLoader::LoadWithLoadingScreen("QuickPlay"); }

SCENE_NAMES(LessonAhead, GoOn)
