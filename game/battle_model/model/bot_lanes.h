// The moves a computer opponent sees: each lane of the opponent's rings is looked at with its skills.
#pragma once
#include <array>
#include <span>

#include "game/battle_model/model/bot_settings.h"
#include "game/battle_model/model/model_player.h"

namespace Model {

struct BotDecision {
  enum class Decision {
    Top_OuterRing = 0,
    Top_MiddleRing = 1,
    Top_InnerRing = 2,
    Bottom_InnerRing = 3,
    Bottom_MiddleRing = 4,
    Bottom_OuterRing = 5,
    Switch = 6,
    Trash = 7,
  };
  Decision DecisionType = Decision::Trash;
  float RandomValue = 0;       // the smallest is chosen
  bool PanicDecision = false;  // made without looking
  bool IsRegularShot = false;  // pops the lane's front bubble
};

class BotDecisions {  // in the order of their random values
public:
  void Add(BotDecision::Decision decision, bool isRegularShot, MatchRandom& random, bool panic = false);
  bool Empty() const { return count == 0; }
  const BotDecision* begin() const { return decisions.data(); }
  const BotDecision* end() const { return decisions.data() + count; }

private:
  std::array<BotDecision, 64> decisions;
  size_t count = 0;
};

AimTarget DecisionTypeToAimTarget(BotDecision::Decision decision);
int LaneCount(std::span<const Model_Bubble> ring);  // shots it takes to clear a ring

// Adds what the bot sees in all six lanes for a bubble. Rebounds that can be turned against their shooter are
// only looked for when asked.
void TestLanes(BotDecisions& out, const MVC_Bot2_Settings& settings, BubbleTypes bubble, const Model_Player& own,
               const Model_Player& opponent, bool lookForCounters, MatchRandom& random);

}  // namespace Model
