// Lets players skip waits between battles. One touch skips all waits until the player's next choice. After that choice,
// another touch skips all waits until the battle's first shot.
//   co_await SecondsOrTouch(4);                     a pause that a touch ends
//   node->GetOrAdd<SkipOnTouch>()->Watch(steps);    an animated sequence that a touch shortens to 0.2 s. Pages with
//                                                   several sequences call this for each; each needs its own touch
//   DelayButtons(steps, node);                      for pages with buttons: prevents accidental clicks after a skip
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class Control;
class Group;

class WaitSkipping {
public:
  // Values for Reset, in seconds: a touch so soon after a battle or a change of screens may still be meant for the
  // previous screen.
  static constexpr float IGNORED_AFTER_BATTLE = 0.8f, IGNORED_AFTER_CHANGE = 0.3f;

  static bool IsOn();             // true after a touch; call it every frame to detect the touch
  static bool IsPossible();       // true while a touch would skip a wait
  static void KeepUntilBattle();  // skips all waits until the next battle has begun
  static void ResetUnlessKept();  // calls Reset, but does nothing after KeepUntilBattle
  // Stops skipping until the next touch; touches in the first `ignoredSeconds` don't count.
  static void Reset(float ignoredSeconds = 0);
};

Routine SecondsOrTouch(float seconds);

// Disables the card's buttons while the steps that `page` has now are running, and for 0.5 s after them. So a touch
// that should only skip these steps presses no button. If `keepsTouch` is true, a button that is touched in the last
// 0.3 s is pressed as soon as it is enabled. Pass false where the player could miss rewards or choose something by
// accident.
void DelayButtons(Sequence& page, Node* card, bool keepsTouch = true);

class DelayedButtons : public Component {  // the component that DelayButtons adds to the card
public:
  void Disable(bool keepsTouch);  // disables the buttons until 0.5 s after StartDelay is called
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

class SkipOnTouch : public Component {  // a touch shortens the animated sequence that Watch was last given
public:
  void Watch(Sequence next);
  bool WasSkipped() const { return skipped; }  // the current sequence was shortened

  void OnFrame() override;

private:
  Sequence steps;
  bool skipped = false;

  SCENE_COMPONENT(SkipOnTouch, Component)
};
