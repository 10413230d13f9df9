// Comic pages of the adventure: each clan's opening, panel after panel, before its first way to the map.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/core/global.h"

class StoryPanelScript : public Component {
public:
  static inline Global<std::string> keyForStory;  // "Ika_Start" or "Tako_Start"

  Ref<Node> ikaStart, takoStart;
  Ref<Clip> storyFlowSound;

  void nextButton();

  void OnStart() override;

private:
  Routine ShowStory();

  SCENE_COMPONENT(StoryPanelScript, Component)
};
