#include "game/widgets/back_key.h"

#include "engine/ui/button.h"
#include "engine/ui/touch.h"
#include "game/foundation/loading_screen_controller.h"

void BackKey::OnLateFrame() {
  auto button = node->Get<Button>();
  const bool reachable = node->scale.x > 0 && button->Usable() && !LoadingScreenController::isShowing;
  if (reachable && input->TakeBack()) button->Click();
}

SCENE_NAMES(BackKey)
