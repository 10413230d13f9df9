// The shop's page for stages and music. A preview of a track turns the music on, even if the player has turned it off;
// closing the page restores the player's setting.
#pragma once
#include "engine/core/component.h"

class ShopBackground : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  void OnQuit();
  void RestoreMusicSetting();

  bool currentUserMusicSetting = true;

  SCENE_COMPONENT(ShopBackground, Component)
};
