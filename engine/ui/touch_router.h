// Brings touches to the controls: several fingers at once, each with what it came down on. The world gets the rest.
#pragma once
#include "engine/core/global.h"
#include "engine/core/hook.h"
#include "engine/core/object.h"
#include "engine/ui/touch.h"

class Button;
class Control;
class Graphic;
class Node;

class TouchRouter {
public:
  static inline Hook<void(Control&)> refused;  // a finger came down on what is not interactable

  void Route();  // once a frame, before everything else looks at the touches
  // Something came between: all fingers lose what they hold until they come down again. Not one that comes down in this
  // very frame: its touch may have brought it.
  void LetGo();

  // Taps that follow fast upon each other are meant for what stood there when the first of them came. A button that has
  // come up since, or says something else now, waits for a calm one.
  bool Counts(const Control& control) const;
  void SaysAnew(Button* button);

  // All touches and keys are ignored while anyone wants it so, by the interface and by the world.
  void Stop(Object* who);
  void Allow(Object* who);
  bool Stopped() const;

private:
  struct Finger {
    int number;
    Ref<Node> node;  // what it came down on
    Vec2 start;
    Ref<Control> control = {};  // who has it now; none when it was swallowed
    bool decided = false;       // it moved far enough to say whose it is
  };
  void Begin(Touch& touch);
  void Continue(Finger& finger, const Touch& touch);
  void Give(Finger& finger, Control* control, const Touch& touch);
  template <class Last>
  void Take(Finger& finger, Last&& last);
  void Drop(Finger& finger);
  void HandOver(Finger& finger, const Touch& touch);
  void Hover();
  void Wheel();

  bool Calm() const;

  std::vector<Finger> fingers;
  std::vector<Ref<Button>> known;  // stood there when the first of the fast taps came
  double tapped = -1;              // real time of the last one
  std::vector<Ref<Control>> hovered;
  std::vector<Ref<Object>> stoppers;
};
extern Global<TouchRouter> touchRouter;

Graphic* GraphicAt(Vec2 pixels);              // the one a touch there would hit, or null
Control* ControlAbove(Node* node);            // the nearest, itself included, or null
bool Touches(Vec2 pixels, const Node* node);  // a touch there would hit it, or something on it
bool Reachable(Node* node);                   // in its middle
bool Pressed(Key key, Node* node);            // in this frame, and nothing lies over what it is meant for
