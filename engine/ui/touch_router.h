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

  // Taps that follow fast upon each other are meant for what was seen before them: a button that has just come up, or
  // says something else now, waits until it could be noticed.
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

  struct Seen {
    Ref<Button> button;
    double since;  // the tap that first found it there
  };
  void NoteButtons();
  bool IsCalm() const;  // nobody has tapped for a moment

  std::vector<Finger> fingers;
  std::vector<Seen> seen;  // in sight at the last tap
  double watched = 0;      // seconds in which the picture moved: one that stands still shows nothing new
  double tapped = -1;      // the last tap, by that clock
  std::vector<Ref<Control>> hovered;
  std::vector<Ref<Object>> stoppers;
};
extern Global<TouchRouter> touchRouter;

Graphic* GraphicAt(Vec2 pixels);              // the one a touch there would hit, or null
Control* ControlAbove(Node* node);            // the nearest, itself included, or null
bool Touches(Vec2 pixels, const Node* node);  // a touch there would hit it, or something on it
bool Reachable(Node* node);                   // in its middle
bool Pressed(Key key, Node* node);            // in this frame, and nothing lies over what it is meant for
