#include "game/ring_battle/scene/ring_sounds.h"

#include "game/foundation/game_audio.h"
#include "game/ring_battle/scene/instance_animator.h"

using namespace Model;

void RingSounds::OnCreate() {
  auto& events = InstanceAnimator::Instance()->events;
  events.OnShot.Add(this, &RingSounds::OnShot);
  events.OnPop.Add(this, &RingSounds::OnPop);
}

void RingSounds::OnShot(const TargetBall_Parent& shot) {
  if (shot.lane > 0) flying[shot.number] = GameAudio::sound().PlayOneShot(flight.Get());
}

void RingSounds::OnFrame() {
  std::erase_if(flying, [](auto& entry) {
    auto& [number, source] = entry;
    auto shot = InstanceAnimator::Match().Shot(number);
    if (shot && shot->IsVisible()) return false;
    if (source) source->Stop(0.05f);
    return true;
  });
}

void RingSounds::OnPop(const RingPop& pop) {
  auto shot = InstanceAnimator::Match().Shot(pop.shot);
  if (!shot) return;
  const int jumped = std::abs(pop.ring - EndOfLane(shot->lane).ring);
  if (pop.atBack && jumped > 0) GameAudio::sound().PlayOneShot(bridge[size_t(jumped - 1)].Get());
  if (shot->kind == BubbleTypes::CannonBall)
    GameAudio::sound().PlayOneShot(iron[size_t(shot->currentPops - 1) % iron.size()].Get());
}

SCENE_NAMES(RingSounds, flight, bridge, iron)
