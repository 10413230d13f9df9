#include "game/widgets/back_key.h"

#include "engine/ui/button.h"
#include "engine/ui/touch_router.h"

void BackKey::OnEnable() {
  if (!scene.empty()) Listen(node->Get<Button>()->click, &BackKey::GoBack);
}

void BackKey::OnLateFrame() {
  auto presses = button ? button.Get() : node->Get<Button>();
  if (!input->AnythingPressed() || !presses->Usable() || !Reachable(node)) return;
  const bool on = forwardKeys && (input->Take(Key::Enter) || input->Take(Key::Space) || input->Take(Key::Right));
  if (on || input->TakeBack()) presses->Click();
}

SCENE_NAMES(BackKey, button, forwardKeys, scene)
