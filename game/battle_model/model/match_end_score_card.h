// What one side has to show for itself when a match is over. Copied as a whole into a boss's second part.
#pragma once
#include "game/battle_model/model/bubble_type_set.h"

namespace Model {

struct MatchEndScoreCard {
  float timePassed = 0;
  int bubblesFired = 0;   // at a ring or at the opponent
  int bubblesPopped = 0;  // of the opponent
  int bubblesTrashed = 0;
  int bubblesMisfired = 0;   // matched nothing
  int bubblesRebounded = 0;  // came back into the own rings
  int bubblesOwnPopped = 0;
  float bubblesPoppedPerSecond = 0;
  int baseScore = 0;
  int TimeRemaining = 0;
  int BubblesRemaining = 0;
  BubbleTypeSet BubbleTypes;  // among the remaining bubbles
  int WinBonus = 0;

  int finalScore() const { return baseScore + WinBonus; }
};

}  // namespace Model
