// Asks players who stay whether they would recommend the game: on the fifth day, then every other day until they did.
#pragma once
#include "engine/core/component.h"

class RateUs : public Component {  // on screens where there is time for it
public:
  static void Open();  // the page for it; nobody is asked again after that

  void OnStart() override { Start(&RateUs::CheckForRateUs); }

private:
  Routine CheckForRateUs();

  SCENE_COMPONENT(RateUs, Component)
};
