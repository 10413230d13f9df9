// Leads to the films of the story, for who knows how it ends.
#pragma once
#include "engine/core/component.h"

class StoryFilmsDoor : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(StoryFilmsDoor, Component)
};
