// Tells where a finger went that moved mostly sideways over what this stands on: for rings and pages. Once a touch.
// An arrow key does the same, unless something lies over it.
#pragma once
#include <map>

#include "engine/core/component.h"

class Swipe : public Component {
public:
  Event<> left, right;
  float sensitivity = 5;  // one part in so many of the screen's width is enough

  void OnFrame() override;

private:
  std::map<int, Vec2> began;  // by finger, until it has swiped

  SCENE_COMPONENT(Swipe, Component)
};

// The same, named after what it turns there.
using SwipeSceneSelect = Swipe;                    // places
using swipeika = Swipe;                            // squids
using swipe = Swipe;                               // octopuses
using Swipe_CharacterSelection_Adventure = Swipe;  // the fighters of either side
using swipepenl = Swipe;                           // pages of instructions
using panelPlayScene = Swipe;                      // those in a battle
