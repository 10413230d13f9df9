#include "engine/ui/control.h"

#include "engine/ui/group.h"

bool Control::Usable() const {
  if (!Working() || !interactable) return false;
  for (Node* above = node; above; above = above->Parent()) {
    if (above->state.dying) return false;
    if (auto group = above->Get<Group>(); group && group->Enabled())
      if (!group->interactable || group->opacity <= 0) return false;  // what can't be seen can't be pressed
  }
  return true;
}

SCENE_NAMES(Control, interactable, pressed, released, entered, left)
