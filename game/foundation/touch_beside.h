// A touch beside a card closes it: on the card's "Shade", <TouchBeside closes="NewsCanvas.ClosePopup"/>. Only once the
// card stands still, or the second tap on what opened it would throw it away again.
#pragma once
#include "engine/ui/control.h"

class TouchBeside : public Control {
public:
  Event<> closes;

  void OnEnable() override;
  void OnTouchDown(const Touch& touch) override;

private:
  double shown = 0;

  SCENE_COMPONENT(TouchBeside, Control)
};
