// The sign that a touch goes on, from the verdict until the player has to choose.
#pragma once
#include "engine/ui/group.h"

class SkipSign : public Component {
public:
  Ref<Group> sign;

  void OnLateFrame() override;

  SCENE_COMPONENT(SkipSign, Component)
};
