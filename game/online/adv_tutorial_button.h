// Two ways to the advanced lesson: a button that pulses until the lesson has been played, and an offer after ten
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

class AdvancedTutorialOffer : public Component {  // on title screens; makes the offer once per device
public:
  static void CountMatch();

  void OnStart() override { Start(&AdvancedTutorialOffer::Offer); }

private:
  Routine Offer();

  SCENE_COMPONENT(AdvancedTutorialOffer, Component)
};
