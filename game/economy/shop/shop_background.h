// The shop's page for stages and music. Restores the player's sound settings, which a preview changes, when it closes.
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
