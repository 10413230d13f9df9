// A label that tells who and where this is, for those who ask for help.
#pragma once
#include "engine/core/component.h"

class Text_AuthInfo : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(Text_AuthInfo, Component)
};
