#include "game/tutorial/toggler_for_interactive_tutorial.h"

#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void TogglerForInteractiveTutorial::onFlip() {
  auto& settings = UserDataDictionary::Settings();
  settings.SetFlipNegateX(-settings.FlipNegateX());
}

SCENE_NAMES(TogglerForInteractiveTutorial)
