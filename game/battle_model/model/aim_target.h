// Where a side aims: one of the opponent's rings from above or below, the drain that swallows unwanted bubbles (Trash),
// or the opponent itself.
#pragma once
#include "engine/core/names.h"

namespace Model {

enum class AimTarget {
  NA = -1,
  Top_OuterRing = 0,
  Top_MiddleRing = 1,
  Top_InnerRing = 2,
  Trash = 3,
  Bottom_InnerRing = 4,
  Bottom_MiddleRing = 5,
  Bottom_OuterRing = 6,
  Opponent_Hit = 7,
  Cancel = 99,  // withdraws an aim
};
SCENE_ENUM(AimTarget, NA, Top_OuterRing, Top_MiddleRing, Top_InnerRing, Trash, Bottom_InnerRing, Bottom_MiddleRing,
           Bottom_OuterRing, Opponent_Hit, Cancel)

}  // namespace Model
