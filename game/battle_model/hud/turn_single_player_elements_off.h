// Clears the battle's display of what only a single player needs.
#pragma once
#include "engine/core/component.h"

class TurnSinglePlayerElementsOff : public Component {
public:
  Ref<Node> ScoreBorder;        // keeps the scores' place until they come in
  Ref<Node> SpecialBallHolder;  // sinks away when two play on one device

  void OnCreate() override;

private:
  void HideScoreBorder() { ScoreBorder->SetActive(false); }

  SCENE_COMPONENT(TurnSinglePlayerElementsOff, Component)
};
