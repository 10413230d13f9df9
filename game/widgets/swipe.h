// Tells where a finger went that moved mostly sideways over what this stands on: for rings and pages. Once a touch.
// An arrow key does the same, unless something lies over it, and so does the wheel; on a ring of cards also a tap on
// those beside the middle.
#pragma once
#include <map>

#include "engine/core/component.h"

class Swipe : public Component {
public:
  Event<> left, right;
  float sensitivity = 5;  // one part in so many of the screen's width is enough
  bool taps = false;

  void OnFrame() override;

private:
  void Wheel();
  void Tap(Vec2 place);

  std::map<int, Vec2> began;  // by finger, until it has swiped
  float turned = 0;           // the wheel, since the last card
  double rests = 0;           // until then it is still the same turn

  SCENE_COMPONENT(Swipe, Component)
};

// The same, named after what it turns there.
using SwipeSceneSelect = Swipe;                    // places
using swipeika = Swipe;                            // squids
using swipe = Swipe;                               // octopuses
using Swipe_CharacterSelection_Adventure = Swipe;  // the fighters of either side
using swipepenl = Swipe;                           // pages of instructions
using panelPlayScene = Swipe;                      // those in a battle
