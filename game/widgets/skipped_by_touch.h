// One touch is enough. From the end of a battle to the next choice, and from there to the next first shot, everything
// on the way is short once somebody has touched:
//   co_await SecondsOrTouch(4);                        a pause
//   node->GetOrAdd<SkippedByTouch>()->Watch(steps);    a page, which then takes a moment. One in several parts hands
//                                                      them over one after the other, and each takes its own touch
//   ReadFirst(steps, node);                            behind the heading of a result with buttons
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class Control;
class Group;

class Haste {
public:
  static constexpr float TAPS_GO_ON = 0.8f;  // seconds in which a touch may still be one of the battle's last
  static constexpr float HELD = 0.3f;        // or be meant for what stood there before

  static bool On();                      // asked in each frame of the way
  static void FightOn();                 // AGAIN was pressed: until the battle has begun
  static void Enter();                   // a battle is entered: only AGAIN hurries it from before
  static void End(float untouched = 0);  // from here on a new touch is needed, after so many seconds
};

Routine SecondsOrTouch(float seconds);

// The card's buttons, which come later in its page, do nothing until half a second after this moment: a touch that was
// to hurry it on chooses nothing. One that was meant for a button is kept and presses it then, but not where prizes
// would go by unseen.
void ReadFirst(Sequence& page, Node* card, bool keepsTouch = true);

class ReadingTime : public Component {  // what it puts on the card
public:
  void Hold(bool keepsTouch);  // until some time after it began
  void Begin();

  void OnFrame() override;

private:
  void KeepTouch();

  Ref<Group> buttons;
  Ref<Control> wanted;  // touched too early
  bool keepsTouch = false;
  double began = 0;  // real time

  SCENE_COMPONENT(ReadingTime, Component)
};

class SkippedByTouch : public Component {
public:
  void Watch(Sequence next);
  bool Hurried() const { return hurried; }  // through what it watches now

  void OnFrame() override;

private:
  Sequence steps;
  bool hurried = false;

  SCENE_COMPONENT(SkippedByTouch, Component)
};
