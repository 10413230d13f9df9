// The battle's presentation without a screen: whatever the players would watch is over at once, and points count
// in the moment they are given.
#pragma once
#include "game/battle_model/model/model_core.h"

namespace Model {

class Immediate_Presentation : public Model_Presentation {
public:
  bool RozAzOr_ModelTrigger_ConvertToInk() const override { return true; }
  bool RozAzOr_ModelTrigger_ReadyToShoot() const override { return true; }
  void BubbleScored(Model_Bubble& bubble) override;
  void Stepped(Model_Core& model) override;

private:
  Model_Core::RozAzOr_Phase lastPhase = Model_Core::RozAzOr_Phase::NA;
};

int ScoreWithCombo(int score, HitComboType combo);  // what a landed pop-up is worth
int TechniqueScore(Techniques technique);           // 0 for those that bring none

}  // namespace Model
