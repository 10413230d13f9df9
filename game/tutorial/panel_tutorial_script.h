// How one shoots in the classic battle, as a picture: behind the question mark of its first puzzle. Time stands still
// meanwhile.
#pragma once
#include "game/foundation/dynamic_panel.h"

class PanelTutorialScript : public PopupCanvas<PanelTutorialScript> {
  SCENE_COMPONENT(PanelTutorialScript, PopupCanvas<PanelTutorialScript>)
};

class PanelTutorialButton : public Component {  // on the question mark
public:
  void Open();

  SCENE_COMPONENT(PanelTutorialButton, Component)
};
