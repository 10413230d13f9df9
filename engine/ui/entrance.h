// How things come and go, the same on every screen: from the nearest edge with a small overshoot, or growing from their
// place. Put it on each thing that enters; things of one screen follow each other a little later.
#pragma once
#include "engine/core/clock.h"
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class Entrance : public Component {
public:
  enum class From : uint8_t { Left, Right, Top, Bottom, Place };
  From from = From::Bottom;
  int turn = 0;  // its turn among the others, each 0.05 s later
  Event<> gone;  // after Leave

  Tween Enter();  // by itself each time it is shown
  Tween Leave();  // the same way out, faster; hides the node at its end
  void Finish();  // at once, as it does by itself when the player touches the screen

  void OnCreate() override;
  void OnEnable() override { Enter(); }
  void OnFrame() override;
  void OnDisable() override;

private:
  Vec2 Outside() const;
  void Put(float share);  // 0: outside, 1: in place

  Vec2 home, size;  // where it belongs
  float progress = 1;
  Tween tween;

  SCENE_COMPONENT(Entrance, Component)
};
SCENE_ENUM(Entrance::From, Left, Right, Top, Bottom, Place)

// Swells and shrinks without end: the one thing on a screen that players should touch.
class Pulse : public Component {
public:
  float by = 0.04f;
  float seconds = 0.9f;

  void OnEnable() override;
  void OnDisable() override;

private:
  Vec2 home;
  Tween tween;

  SCENE_COMPONENT(Pulse, Component)
};
