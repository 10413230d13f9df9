// A picture that explains how to shoot in the classic battle. A button with a question mark in the first puzzle pauses
// the game and opens it.
#pragma once
#include "game/foundation/dynamic_panel.h"

class PanelTutorialScript : public PopupCanvas<PanelTutorialScript> {
  SCENE_COMPONENT(PanelTutorialScript, PopupCanvas<PanelTutorialScript>)
};

class PanelTutorialButton : public Component {  // the button with the question mark
public:
  void Open();

  SCENE_COMPONENT(PanelTutorialButton, Component)
};
