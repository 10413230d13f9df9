#include "game/battle_model/model/immediate_presentation.h"

namespace Model {

using namespace Model_Constants;
using Phase = Model_Core::RozAzOr_Phase;

int ScoreWithCombo(int score, HitComboType combo) {
  float factor = 1;
  if (combo == HitComboType::CrossLink) factor = ScoreMultiplier_Cross;
  if (combo == HitComboType::BridgeLink) factor = ScoreMultiplier_Bridge;
  if (combo == HitComboType::CrossBridgeLink) factor = ScoreMultiplier_CrossBridge;
  return static_cast<int>(static_cast<float>(score) * factor);
}

void Immediate_Presentation::BubbleScored(Model_Bubble& bubble) {
  Model_Core& model = bubble.Player->Model;
  model.GetPlayer(bubble.scoreTargetID).ScoreCard.baseScore += ScoreWithCombo(bubble.Score, bubble.ComboType);
  bubble.ComboType = HitComboType::NA;
}

int TechniqueScore(Techniques technique) {
  switch (technique) {
    case Techniques::RSave: return ScoreRebound_RSave;
    case Techniques::RInterception: return ScoreRebound_RInterception;
    case Techniques::RCounter: return ScoreRebound_RCounter;
    default: return 0;
  }
}

void Immediate_Presentation::Stepped(Model_Core& model) {
  model.Player1.ScoreCard.baseScore += TechniqueScore(std::exchange(model.Player1.TechRecordForView, Techniques::NA));

  // The finisher's bonuses: for starting it, for shooting all the ink, and for the time then left.
  if (model.RozAzOr_CurrentPhase == Phase::WaitingForLastHit) {
    model.RozAzOr_CurrentPhase = Phase::Ended;
    int hundredths = static_cast<int>(std::lround(model.RozAzOr_TimeRemaining * 100));
    model.RozAzOr_Player->ScoreCard.baseScore +=
        ScoreRozAzOr_FullInked + hundredths * static_cast<int>(ScoreMultiplier_RozAzOr_TimeRemaining) / 100;
  }
  if (std::exchange(lastPhase, model.RozAzOr_CurrentPhase) == Phase::NA && lastPhase != Phase::NA) {
    model.RozAzOr_Player->ScoreCard.baseScore += ScoreRozAzOr_Activated;
  }
}

}  // namespace Model
