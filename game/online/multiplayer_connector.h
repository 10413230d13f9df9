// Gives pop-ups access to the internet lobby that they cover.
#pragma once
#include "engine/core/component.h"

class MVC_Multiplayer_Manager_NewLobby;

class MultiplayerConnector : public Component {
public:
  Ref<MVC_Multiplayer_Manager_NewLobby> m_multiplayerManager;

  static MultiplayerConnector* Instance();  // null outside the lobby
  static MVC_Multiplayer_Manager_NewLobby& Lobby() { return *Instance()->m_multiplayerManager; }

  void OnCreate() override;

  SCENE_COMPONENT(MultiplayerConnector, Component)
};
