#include "game/battle_model/model/points.h"

#include <cmath>

#include "game/battle_model/model/model_constants.h"

namespace Model {

using namespace Model_Constants;

int WithCombo(int points, HitComboType combo) {
  float factor = 1;
  if (combo == HitComboType::CrossLink) factor = ScoreMultiplier_Cross;
  if (combo == HitComboType::BridgeLink) factor = ScoreMultiplier_Bridge;
  if (combo == HitComboType::CrossBridgeLink) factor = ScoreMultiplier_CrossBridge;
  return static_cast<int>(static_cast<float>(points) * factor);
}

int PointsFor(Techniques technique) {
  switch (technique) {
    case Techniques::RSave: return ScoreRebound_RSave;
    case Techniques::RInterception: return ScoreRebound_RInterception;
    case Techniques::RCounter: return ScoreRebound_RCounter;
    default: return 0;
  }
}

int PointsForTimeLeft(float seconds) {
  return static_cast<int>(std::lround(seconds * 100)) * static_cast<int>(ScoreMultiplier_RozAzOr_TimeRemaining) / 100;
}

}  // namespace Model
