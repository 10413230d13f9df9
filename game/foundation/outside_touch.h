// Closes a card (a panel smaller than the screen) when the player touches the screen outside it. If the card is inside
// another panel, the back key closes it, too. Touches while the card opens are ignored; otherwise a double tap would
// open and close it. Add this component to the node "Shade" behind the card:
//   <OutsideTouch closes="NewsCanvas.ClosePopup"/>
#pragma once
#include "engine/ui/control.h"

class OutsideTouch : public Control {
public:
  Event<> closes;
  bool onlyBackKey = false;  // if true, only the back key closes the card, and touches outside it don't

  void OnEnable() override;
  void OnTouchDown(const Touch& touch) override;

private:
  double shown = 0;

  SCENE_COMPONENT(OutsideTouch, Control)
};
