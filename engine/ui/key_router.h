// Decides what typed keys and letters do, in the order in which they were typed:
// 1. The text field with the focus gets them first. Tab and Enter move the focus to the next field; Enter in the last
//    field presses the confirm button that follows it, unless the field is empty.
// 2. Keys that the field doesn't use stay in `input`, where the components of the screen read them.
// 3. If no component takes an Enter, it presses the topmost yellow button, or the green one where there is no yellow
//    (`Button::EnterPriority`).
// Fields and buttons that are covered get nothing.
#pragma once
#include "engine/core/global.h"
#include "engine/ui/touch.h"

class KeyRouter {
public:
  void Route();                  // once a frame, after the touches
  void DefaultButtonAppeared();  // a button that Enter can press calls this when shown: Enter is ignored for 0.5 s
  void EndFrame(bool hasEnter);  // `hasEnter`: Enter was pressed and not used

private:
  void PressDefaultButton();

  bool enterUnhandled = false;  // Enter was pressed and not used in the last frame
  double unread = -1;           // time of the last call of DefaultButtonAppeared
};
extern Global<KeyRouter> keyRouter;
