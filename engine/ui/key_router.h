// Brings keys and letters to whom they are meant for, in the order in which they were struck, and only to what lies on
// top. A field that is typed in has them first: Tab leads to the next one, Enter too, and from the last one to the
// button that agrees with what stands there. Then come the screens. An Enter that none of them took, nor a last field
// in which nothing stands, presses the yellow button, or the green one where there is no yellow: `Button::Agrees`.
#pragma once
#include "engine/core/global.h"
#include "engine/ui/touch.h"

class KeyRouter {
public:
  void Route();              // once a frame, after the touches
  void Surprise();           // a button that agrees has come up: who was striking Enter hasn't read it yet
  void Leave(bool untaken);  // the frame is over: was there an Enter that nobody took?

private:
  void Agree();

  bool entered = false;
  double surprised = -1;
};
extern Global<KeyRouter> keyRouter;
