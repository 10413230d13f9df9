#include "game/results/win_star_animation_3d.h"

#include "engine/motion/tween.h"

void WinStarAnimation3D::PlayAnimation(Vec2 place) {
  node->SetWorldPosition(place);
  Sequence stars(this);
  stars.RealTime();
  stars.Then([this] { starAnim1->Play(); }).Wait(0.5f).Then([this] { starAnim2->Play(); });
}

SCENE_NAMES(WinStarAnimation3D, starAnim1, starAnim2)
