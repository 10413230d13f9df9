// Leads to the films of the story, for who knows how it ends; others see the first one only.
#pragma once
#include "engine/core/component.h"

class StoryFilmsDoor : public Component {
public:
  void OnStart() override;

private:
  Ref<Node> beginning;  // the way to that one

  SCENE_COMPONENT(StoryFilmsDoor, Component)
};
