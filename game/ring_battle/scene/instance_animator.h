// The board of the classic battle in its scenes: has its match, and writes into the battle's model how the rings stand.
#pragma once
#include "engine/core/component.h"
#include "game/ring_battle/rules/ring_match.h"

namespace Model {
class Model_Core;
class Model_Player;
}  // namespace Model

class InstanceAnimator : public Component {
public:
  static InstanceAnimator* Instance();  // of the scene; null when it has none
  static bool areBallsInstantiated();   // the rings stand; before that there is no match
  static Model::RingMatch& Match();

  Model::RingEvents events;  // of all matches of the scene

  Model::RingMatch* BuildBoard(Model::Model_Core& model, const Model::RingSetup& setup);  // a new match, its rings full
  void ShowRings(Model::Model_Player& player) const;

  void OnCreate() override;

private:
  void OnPop(const Model::RingPop& pop);
  void OnClosing(Model::Player side);

  std::unique_ptr<Model::RingMatch> match;
  Model::Model_Core* model = nullptr;  // belongs to the scene's Model_Manager

  SCENE_COMPONENT(InstanceAnimator, Component)
};
