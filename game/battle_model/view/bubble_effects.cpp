#include "game/battle_model/view/bubble_effects.h"

bool BubbleEffectEventData::CanTriggerEvent(const Particles* particle) const {
  if (!particle) return false;
  const float length = triggerType == TriggerType::PROCESS_0_TO_1 ? std::max(particle->Length(), 1e-4f) : 1;
  return particle->Elapsed() / length >= triggerValue;
}
