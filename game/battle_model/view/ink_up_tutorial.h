// Explains the first finisher before it begins: all is dark but what is spoken of, and the battle stands still. Four
// touches lead through it: its name, the taps, the clock, the ink.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class InkUpTutorialScript : public Component {
public:
  static void ShowOnce();  // to whoever may throw for the first time, once the ink has gathered

  void onButtonDown();

  void OnEnable() override;
  void OnFrame() override;

private:
  void Turn(int page);
  Vec2 Explained() const;  // on the canvas
  void CountDown();

  int buttonCounter = 0;      // touches so far
  float inkCountdown = 10;    // the clock as an example
  Ref<Node> light;            // where it isn't dark
  Ref<Node> pages, dots;      // one for each touch
  Ref<Label> tick;            // on the button
  Ref<Picture> done, coming;  // the dots

  SCENE_COMPONENT(InkUpTutorialScript, Component)
};

class FingerInkUpAnim : public Component {  // taps as fast as a player should, here and there
public:
  static constexpr int Order = 1;  // after its page has been placed

  void OnFrame() override;

private:
  void changeFingerPosition();  // with each tap

  Vec2 shakeAmount{120, 36};  // how far from its place
  Ref<Node> ripple;           // where it touches
  Ref<Node> hand;
  int taps = 0, repetitions = 0;  // so far, and until it moves on

  SCENE_COMPONENT(FingerInkUpAnim, Component)
};
