#include "game/online/multiplayer_connector.h"

#include "engine/core/global.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"

static Global<Ref<MultiplayerConnector>> connector;

MultiplayerConnector* MultiplayerConnector::Instance() { return connector.value.Get(); }

void MultiplayerConnector::OnCreate() {
  if (connector.value) Destroy(node);
  else connector = Ref(this);
}

SCENE_NAMES(MultiplayerConnector, m_multiplayerManager)
