#include "game/widgets/scene_forwards.h"

#include "engine/scene/scene.h"

void TransitionScene::OnStart() { LoadScene("SelectStage"); }

Routine PlayerToScene::FollowFilm() {
  co_await Until{[this] { return player->Playing(); }};
  co_await Until{[this] { return !player->Playing(); }};
  LoadScene(nextScene);
}

SCENE_NAMES(TransitionScene)
SCENE_NAMES(PlayerToScene, player, nextScene)
