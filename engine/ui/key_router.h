// Brings keys and letters to whom they are meant for, in the order in which they were struck, and only to what lies on
// top. A field that is typed in has them first: Tab leads to the next one, Enter too, and from the last one to the
// button that agrees with what stands there. Then come the screens. An Enter that none of them took, nor a last field
// in which nothing stands, presses the yellow button, or the green one where there is no yellow: `Button::Agrees`.
#pragma once
#include "engine/core/global.h"
#include "engine/ui/touch.h"

class KeyRouter {
public:
  void Route();                  // once a frame, after the touches
  void ButtonCameUp();           // one that agrees: who is striking Enter just now hasn't read it yet
  void EndFrame(bool hasEnter);  // one that nobody took

private:
  void PressWhatAgrees();

  bool enterLeft = false;  // over from the last frame
  double unread = -1;      // since when there may be a button that nobody has read
};
extern Global<KeyRouter> keyRouter;
