#include "game/progression/ways_on.h"

#include "engine/scene/scene.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/firebase_auth.h"

const char* TitleScene() {
  if (Character_GlobalInfo::isOfflineMode) return "OfflineTitleScreen";
  return FirebaseAuth::successfullyLoggedIn() ? "Menu_Title_Screen" : "QuickPlay";
}

void BackToLobby(bool looksForMatch) {
  auto flow = MVC_Multiplayer_Manager_Base::Instance();
  if (!flow) return AsyncSceneLoader::LoadWithLoadingScreen("NetworkLobbyNew");
  flow->ConnectionStatus = MVC_Multiplayer_Manager_Base::Status::Stable;
  flow->ShutdownNetwork({.forceAutoStart = looksForMatch});
}

void FightAgain(float minimumDelay) {
  auto& mode = *Character_GlobalInfo::gameMode;
  if (mode == GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION) mode = GameMode::ADVENTURE_NORMAL;
  AsyncSceneLoader::LoadWithLoadingScreen(ActiveScene(), minimumDelay);
}
