// Plays a screen's music whenever the screen is shown.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"

class NetworkLobbyBGM : public Component {
public:
  void OnEnable() override;

private:
  Ref<Clip> m_audioClip;

  SCENE_COMPONENT(NetworkLobbyBGM, Component)
};
