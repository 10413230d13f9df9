#include "game/widgets/scene_changers.h"

#include "engine/scene/scene.h"

void TransitionScene::OnStart() { LoadScene("SelectStage"); }

Routine PlayerToScene::LoadAfterAnimation() {
  co_await Until{[this] { return player->Playing(); }};
  co_await Until{[this] { return !player->Playing(); }};
  LoadScene(nextScene);
}

SCENE_NAMES(TransitionScene)
SCENE_NAMES(PlayerToScene, player, nextScene)
