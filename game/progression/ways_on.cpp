#include "game/progression/ways_on.h"

#include "game/foundation/async_scene_loader.h"
#include "game/online/mvc_multiplayer_manager_base.h"

void BackToLobby(bool looksForMatch) {
  auto flow = MVC_Multiplayer_Manager_Base::Instance();
  if (!flow) return AsyncSceneLoader::LoadWithLoadingScreen("NetworkLobbyNew");
  flow->ConnectionStatus = MVC_Multiplayer_Manager_Base::Status::Stable;
  flow->ShutdownNetwork({.forceAutoStart = looksForMatch});
}
