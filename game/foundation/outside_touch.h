// Closes a card when the player touches the screen beside it. On a card within a panel, so does the back key. Touches
// while the card opens are ignored, or a double tap would open and close it. It goes on the card's "Shade":
//   <OutsideTouch closes="NewsCanvas.ClosePopup"/>
#pragma once
#include "engine/ui/control.h"

class OutsideTouch : public Control {
public:
  Event<> closes;

  void OnEnable() override;
  void OnTouchDown(const Touch& touch) override;

private:
  double shown = 0;

  SCENE_COMPONENT(OutsideTouch, Control)
};
