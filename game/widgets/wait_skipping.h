// Lets players skip waits between battles. One touch shortens everything up to the next choice, and another one
// everything from there to the first shot:
//   co_await SecondsOrTouch(4);                        a pause
//   node->GetOrAdd<SkipOnTouch>()->Watch(steps);    an animated page, cut to 0.2 s. A page with several sequences
//                                                      calls this for each; each needs its own touch
//   DelayButtons(steps, node);                            on result pages with buttons, after the heading's steps
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class Control;
class Group;

class WaitSkipping {
public:
  static constexpr float IGNORED_AFTER_BATTLE =
      0.8f;  // seconds after a battle in which touches may still be meant for it
  static constexpr float IGNORED_AFTER_CHANGE =
      0.3f;  // seconds after a change in which they may be meant for the old screen

  static bool IsOn();                      // call it every frame: it also detects the touch
  static bool IsPossible();                // something on screen would go on at a touch
  static void KeepUntilBattle();           // AGAIN was pressed: stays on until the battle has begun
  static void ResetUnlessKept();           // a battle starts: forgets earlier touches, except after AGAIN
  static void Reset(float untouched = 0);  // needs a new touch, and ignores those of the next `untouched` seconds
};

Routine SecondsOrTouch(float seconds);

// Disables the card's buttons until 0.5 s after this point of the page, so that a touch that should only skip the page
// presses none. With `keepsTouch` a touch on a button shortly before that time presses it then. Pass false where the
// player could miss rewards or choose something by accident.
void DelayButtons(Sequence& page, Node* card, bool keepsTouch = true);

class DelayedButtons : public Component {  // the component that DelayButtons adds to the card
public:
  void Hold(bool keepsTouch);  // disables the buttons until 0.5 s after Begin
  void Begin();

  void OnFrame() override;

private:
  void KeepTouch();

  Ref<Group> buttons;
  Ref<Control> wanted;  // the button that was touched too early
  bool keepsTouch = false;
  double began = 0;  // real time

  SCENE_COMPONENT(DelayedButtons, Component)
};

class SkipOnTouch : public Component {
public:
  void Watch(Sequence next);
  bool WasSkipped() const { return skipped; }  // the current sequence was shortened

  void OnFrame() override;

private:
  Sequence steps;
  bool skipped = false;

  SCENE_COMPONENT(SkipOnTouch, Component)
};
