#include "game/tutorial/recharging_animation_script.h"

#include "game/tutorial/interactive_tutorial_manager.h"

void RechargingAnimationScript::OnEnable() { Start(&RechargingAnimationScript::RechargingAnimFunction); }

Routine RechargingAnimationScript::RechargingAnimFunction() {
  co_await Seconds{0.2f};
  InteractiveTutorialManager::Instance()->RechargingAnim();
}

void RechargingAnimationScript::OnLateFrame() {
  auto& side = InteractiveTutorialManager::PlayerRings();
  ring->fill = side.ReloadProgress();
  ring->color = Color::Hex(side.CanShoot() ? 0x5BE36BFF : 0xFFFFFFFF);
  reloads->SetActive(!side.CanShoot());
  ready->SetActive(side.CanShoot());
}

SCENE_NAMES(RechargingAnimationScript, ring, reloads, ready)
