// Lets players skip waits between battles. One touch shortens everything up to the next choice, and another one
// everything from there to the first shot:
//   co_await SecondsOrTouch(4);                     a pause
//   node->GetOrAdd<SkipOnTouch>()->Watch(steps);    an animated page, cut to 0.2 s. A page with several sequences
//                                                   calls this for each; each needs its own touch
//   DelayButtons(steps, node);                      on result pages with buttons, after the heading's steps
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class Control;
class Group;

class WaitSkipping {
public:
  // For Reset, in seconds: touches during this time may still be meant for the battle, or for the previous screen.
  static constexpr float IGNORED_AFTER_BATTLE = 0.8f, IGNORED_AFTER_CHANGE = 0.3f;

  static bool IsOn();                           // call it every frame: it also detects the touch
  static bool IsPossible();                     // a touch would skip something that is on screen
  static void KeepUntilBattle();                // for AGAIN: stays on until the battle has begun
  static void ResetUnlessKept();                // when a battle starts: does nothing after KeepUntilBattle
  static void Reset(float ignoredSeconds = 0);  // needs a new touch, and ignores those of the next seconds
};

Routine SecondsOrTouch(float seconds);

// Disables the card's buttons until 0.5 s after this point of the page, so that a touch that should only skip the page
// presses none. With `keepsTouch` a touch on a button shortly before that time presses it then. Pass false where the
// player could miss rewards or choose something by accident.
void DelayButtons(Sequence& page, Node* card, bool keepsTouch = true);

class DelayedButtons : public Component {  // the component that DelayButtons adds to the card
public:
  void Disable(bool keepsTouch);  // until 0.5 s after StartDelay
  void StartDelay();

  void OnFrame() override;

private:
  void KeepTouch();

  Ref<Group> buttons;
  Ref<Control> touchedEarly;  // pressed as soon as the buttons are enabled
  bool keepsTouch = false;
  double delayStart = 0;  // real time

  SCENE_COMPONENT(DelayedButtons, Component)
};

class SkipOnTouch : public Component {  // shortens one animated sequence after the other
public:
  void Watch(Sequence next);
  bool WasSkipped() const { return skipped; }  // the current sequence was shortened

  void OnFrame() override;

private:
  Sequence steps;
  bool skipped = false;

  SCENE_COMPONENT(SkipOnTouch, Component)
};
