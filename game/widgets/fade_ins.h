// Elements that come in, or go, some time after their screen.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/ease.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"

// Fades the element's group or picture, or lets it grow. On real time.
class FadeInAfterSeconds : public Component {
public:
  void OnCreate() override { originalScale = node->scale; }
  void OnEnable() override;
  void OnStart() override;

private:
  void FadeIn();
  void FadeOut();
  void Run(bool in, float wait);

  Ease easeType = Ease::OutBack;
  float timeToWait = 0, duration = 1;
  bool shouldZoomIn = false;
  bool playOnStart = true, playOnEnable = true;
  bool fadeOut = false;       // goes away at the start instead,
  bool fadeOutDelay = false;  // after the same wait
  Vec2 originalScale{1, 1};

  SCENE_COMPONENT(FadeInAfterSeconds, Component)
};

// A picture comes, stays for a long time, other things come, and it goes again.
class FadeInAndActivate : public Component {
public:
  Ref<Image> ThingToFadeIn;
  std::vector<Ref<Node>> ThingsToActivate;
  int fadeSpeed = 2;  // a second
  bool FinishedFadeIn = false, FinishedFadeOut = false;

  void OnCreate() override;
  void OnFrame() override;

private:
  void Show(bool on);

  float opacity = 0;  // counts on far beyond full

  SCENE_COMPONENT(FadeInAndActivate, Component)
};
