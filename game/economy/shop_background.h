// The shelf of stages and music. Whoever tries music there gets their own sound settings back on leaving.
#pragma once
#include "engine/core/component.h"

class ShopBackground : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  bool currentUserMusicSetting = true;

  SCENE_COMPONENT(ShopBackground, Component)
};
