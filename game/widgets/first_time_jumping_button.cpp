#include "game/widgets/first_time_jumping_button.h"

#include "engine/motion/moves.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/once.h"

void FirstTimeJumpingButton::OnEnable() {
  anim.Kill();
  if (key == JumpingButtonKey::NONE || !FirebaseAuth::successfullyLoggedIn()) return;
  bool pressed = StoredFlag{flagKey()};
  if (pressed && key != JumpingButtonKey::ALWAYS_PULSE) return;
  if (button) Listen(button->click, &FirstTimeJumpingButton::OnButtonClick);
  node->scale = originalScale;
  anim = PunchScale(node, {0.2f, 0.2f}, time, 1, 1).Loops(Forever, Loop::BackAndForth).Ease(Ease::OutBack);
}

void FirstTimeJumpingButton::OnButtonClick() {
  if (key != JumpingButtonKey::ALWAYS_PULSE) StoredFlag{flagKey()} = true;
  anim.Kill();
  node->scale = originalScale;
}

void FirstTimeJumpingButton::OnDisable() { anim.Kill(); }

SCENE_NAMES(FirstTimeJumpingButton, key, button, time)
