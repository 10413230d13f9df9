#include "game/character_select/back_button.h"

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/touch.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/progression/ways_on.h"

void BackButton::OnEnable() { node->Get<Button>()->click.Add(this, &BackButton::Leave); }
void BackButton::OnDisable() { node->Get<Button>()->click.Remove(this, &BackButton::Leave); }

void BackButton::OnFrame() {
  auto button = node->Get<Button>();
  const bool reachable = node->scale.x > 0 && button->Usable() && !LoadingScreenController::isShowing;
  if (reachable && input->TakeBack()) button->Click();
}

void BackButton::Leave() {
  if (auto lobby = MVC_Multiplayer_Manager_Base::Instance()) lobby->BackToLobby();  // no opponent waits for us there
  LoadScene(scene.empty() ? TitleScene() : scene);
}

SCENE_NAMES(BackButton, scene)
