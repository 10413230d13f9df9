// The shop's page for stages and music. A preview switches the music on; closing the page restores the player's
// setting.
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
