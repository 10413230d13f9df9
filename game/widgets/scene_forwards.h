// Scenes that lead on by themselves: at once, or when their film is over.
#pragma once
#include "engine/graphics/animation/animation.h"

class TransitionScene : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(TransitionScene, Component)
};

class PlayerToScene : public Component {
public:
  void OnStart() override { Start(&PlayerToScene::FollowFilm); }

private:
  Routine FollowFilm();

  Ref<Animation> player;
  std::string nextScene;

  SCENE_COMPONENT(PlayerToScene, Component)
};
