#include "game/tutorial/panel_tutorial_script.h"

#include "engine/core/clock.h"

void PanelTutorialButton::Open() {
  now.scale = 0;
  PanelTutorialScript::Show();
}

SCENE_NAMES(PanelTutorialScript)
SCENE_NAMES(PanelTutorialButton, Open)
