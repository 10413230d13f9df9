#include "game/online/multiplayer_connector.h"

#include "engine/core/global.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"

static Global<Ref<MultiplayerConnector>> instance;

MultiplayerConnector* MultiplayerConnector::Instance() { return instance.value.Get(); }

void MultiplayerConnector::OnCreate() {
  if (instance.value) Destroy(node);
  else instance = Ref(this);
}

SCENE_NAMES(MultiplayerConnector, m_multiplayerManager)
