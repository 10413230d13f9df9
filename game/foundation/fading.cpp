#include "game/foundation/fading.h"

#include <algorithm>

#include "engine/scene/scene.h"

bool Fading::isAnyFading() {
  return std::any_of(allInstances->begin(), allInstances->end(), [](auto& one) { return one && one->isFading(); });
}

float Fading::BeginFade(int direction) { return fadeDir = direction, fadeSpeed; }
void Fading::StopFade() { alpha = 0, fadeDir = 0; }
bool Fading::isFading() const { return alpha > 0.0001f && alpha < 0.9999f; }

void Fading::OnStart() {
  if (ActiveScene() == ignoreFadeSceneName.value) {
    StopFade();
    Enable(false);
    return;
  }
  if (gatesAreClosed()) return Destroy(this);
  allInstances->push_back(this);
  if (fadesOnStart) fadeDir = -1;
}

void Fading::OnFrame() {
  alpha = std::clamp(alpha + fadeSpeed * float(fadeDir) * now.delta, 0.0f, 1.0f);
  color.a = alpha;
}

void Fading::OnDestroy() { std::erase(*allInstances, Ref<Fading>(this)); }

SCENE_NAMES(Fading, fadeSpeed, fadesOnStart, BeginFade, StopFade)
