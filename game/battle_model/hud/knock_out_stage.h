// The picture behind "K.O.": the winner cheers on a band in their clan's colour, and the loser lies beside it.
#pragma once
#include "engine/graphics/material.h"
#include "engine/ui/entrance.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"

namespace Model {
class Model_Player;
}

class KnockOutStage : public Component {
public:
  struct Side {
    Ref<Image> pose;
    Ref<Entrance> entrance;
  };

  void OnCreate() override;
  void OnEnable() override;

private:
  void Show(Side& side, const Model::Model_Player& player, bool won);
  Routine Play();

  Ref<Group> scene;  // contains the whole stage
  Ref<Image> band;
  Ref<Node> words;  // "K.O.", between the two fighters
  Side left, right;
  std::unique_ptr<Material> stripes;

  SCENE_COMPONENT(KnockOutStage, Component)
};
SCENE_RECORD(KnockOutStage::Side, pose, entrance)
