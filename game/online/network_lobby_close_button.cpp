#include "game/online/network_lobby_close_button.h"

#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/online/mvc_network_manager.h"

void NetworkLobbyCloseButton::OnClick() {
  if (disableWhenClick) btn->interactable = false;
  if (!shutDownNetowrk) return;
  if (auto flow = OnlineMatch::Instance()) flow->ShutdownNetwork({.reloadScene = reloadScene});
  MVCNetworkManager::LeaveRooms();
}

SCENE_NAMES(NetworkLobbyCloseButton, shutDownNetowrk, reloadScene, disableWhenClick)
