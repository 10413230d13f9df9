// The ways to the long lesson: a button that rocks until it has been played, and an offer to whoever has played a few
// matches.
#pragma once
#include "engine/core/component.h"

class AdvTutorialButton : public Component {
public:
  void OnEnable() override;

private:
  void OnClick();
  void OnMatchButtonInteractableChange(bool enable);

  SCENE_COMPONENT(AdvTutorialButton, Component)
};

class LongLessonOffer : public Component {  // on title screens; once on each device
public:
  static void CountMatch();

  void OnStart() override { Start(&LongLessonOffer::Offer); }

private:
  Routine Offer();

  SCENE_COMPONENT(LongLessonOffer, Component)
};
