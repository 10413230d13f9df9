#include "game/widgets/fade_ins.h"

#include "engine/motion/moves.h"

void FadeInAfterSeconds::OnEnable() {
  if (!playOnEnable) return;
  LogDebug("Play " + node->name + " fade after enabling object");
  FadeIn();
}

void FadeInAfterSeconds::OnStart() {
  if (fadeOut) return FadeOut();
  if (!playOnStart) return;
  LogDebug("Play " + node->name + " fade after start");
  FadeIn();
}

void FadeInAfterSeconds::FadeIn() {
  if (shouldZoomIn) node->scale = {};
  Run(true, timeToWait);
}

void FadeInAfterSeconds::FadeOut() { Run(false, fadeOutDelay ? timeToWait : 0); }

void FadeInAfterSeconds::Run(bool in, float wait) {
  auto group = node->Get<Group>();
  auto image = node->Get<Image>();
  Tween tween;
  if (!shouldZoomIn && group) {
    if (!in) group->interactable = false;
    tween = Fade(group, in ? 1 : 0, duration);
    if (in) tween.Done(this, [group] { group->interactable = true; });
  } else if (!shouldZoomIn && image) {
    tween = Fade(image, in ? 1 : 0, duration);
  } else {
    tween = Scale(node, in ? originalScale : Vec2{}, duration);
  }
  tween.Ease(easeType).Delay(wait).RealTime();
}

void FadeInAndActivate::OnCreate() {
  opacity = ThingToFadeIn->color.a;
  Show(false);
}

void FadeInAndActivate::Show(bool on) {
  for (auto& thing : ThingsToActivate) thing->SetActive(on);
}

void FadeInAndActivate::OnFrame() {
  float step = now.delta * float(fadeSpeed);
  if (!FinishedFadeIn) {
    if (opacity < 99) opacity += step;
    else FinishedFadeIn = true, Show(true);
  } else if (!FinishedFadeOut) {
    if (opacity > 1) {
      opacity -= step;
    } else {
      FinishedFadeOut = true;
      ThingToFadeIn->node->SetActive(false);
      node->Parent()->SetActive(false);
    }
  }
  ThingToFadeIn->color.a = std::min(opacity, 1.0f);
}

SCENE_NAMES(FadeInAfterSeconds, easeType, timeToWait, duration, shouldZoomIn, playOnStart, playOnEnable, fadeOut,
            fadeOutDelay)
SCENE_NAMES(FadeInAndActivate, ThingToFadeIn, ThingsToActivate, fadeSpeed)
