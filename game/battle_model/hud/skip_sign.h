// The "tap to continue" sign. It is shown from the end of a match until the player has to choose something.
#pragma once
#include "engine/ui/group.h"

class SkipSign : public Component {
public:
  Ref<Group> sign;

  void OnLateFrame() override;

  SCENE_COMPONENT(SkipSign, Component)
};
