// Tells where a finger went that moved mostly sideways over what this stands on: for rings and pages. Once a touch.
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
