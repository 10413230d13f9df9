#include "game/widgets/transition_scene.h"

#include "engine/scene/scene.h"
#include "game/foundation/not_yet.h"

void TransitionScene::OnStart() {
  if (HasScene("SelectStage")) LoadScene("SelectStage");
  else NotYet("the choice of a stage");
}

SCENE_NAMES(TransitionScene)
