#include "game/progression/ways_on.h"

#include "engine/scene/scene.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/not_yet.h"
#include "game/player_data/firebase_auth.h"

const char* TitleScene() {
  if (Character_GlobalInfo::isOfflineMode) return "OfflineTitleScreen";
  return FirebaseAuth::successfullyLoggedIn() ? "Menu_Title_Screen" : "QuickPlay";
}

void GoOnTo(const std::string& scene, float minimumDelay) {
  if (!HasScene(scene)) NotYet("the scene " + scene);
  AsyncSceneLoader::LoadWithLoadingScreen(HasScene(scene) ? scene : TitleScene(), minimumDelay, true);
}
