#include "game/widgets/back_key.h"

#include "engine/ui/button.h"
#include "engine/ui/touch_router.h"

void BackKey::OnLateFrame() {
  auto button = node->Get<Button>();
  if (input->BackPressed() && button->Usable() && Reachable(node) && input->TakeBack()) button->Click();
}

SCENE_NAMES(BackKey)
