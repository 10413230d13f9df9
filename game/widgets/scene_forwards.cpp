#include "game/widgets/scene_forwards.h"

#include "engine/scene/scene.h"
#include "game/foundation/not_yet.h"

void TransitionScene::OnStart() {
  if (HasScene("SelectStage")) LoadScene("SelectStage");
  else NotYet("the choice of a stage");
}

Routine PlayerToScene::FollowFilm() {
  co_await Until{[this] { return player->Playing(); }};
  co_await Until{[this] { return !player->Playing(); }};
  LoadScene(nextScene);
}

SCENE_NAMES(TransitionScene)
SCENE_NAMES(PlayerToScene, player, nextScene)
