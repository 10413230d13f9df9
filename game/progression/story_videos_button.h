// The button to all story videos, for players who have seen the ending. Others get a button to the first video.
#pragma once
#include "engine/core/component.h"

class StoryVideosButton : public Component {
public:
  void OnStart() override;

private:
  Ref<Node> openingVideoButton;  // the button to the first video

  SCENE_COMPONENT(StoryVideosButton, Component)
};
