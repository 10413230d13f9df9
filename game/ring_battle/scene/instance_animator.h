// Owns the classic match of a scene.
#pragma once
#include "engine/core/component.h"
#include "game/ring_battle/rules/ring_match.h"

class InstanceAnimator : public Component {
public:
  static InstanceAnimator* Instance();  // null if the scene has none
  static bool areBallsInstantiated();   // whether there is a match
  static Model::RingMatch& Match();

  Model::RingEvents events;  // raised by all matches of this scene

  Model::RingMatch* BuildBoard(const Model::RingSetup& setup);  // starts a new match

private:
  std::unique_ptr<Model::RingMatch> match;

  SCENE_COMPONENT(InstanceAnimator, Component)
};
