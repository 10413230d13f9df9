#include "game/battle_model/controls/control_input.h"

#include "engine/core/testing.h"

using Model::AimTarget;

TEST(ControlInput, FingerLowOnTheScreenAimsAtTheUpperEndsOfTheRings) {
  // Touches from y = 200 to 800 aim. With the lowest sensitivity, the aim changes only within the middle half of this
  // range: from 350 to 650.
  struct {
    float y;
    AimTarget aim;
  } cases[] = {
      {100, AimTarget::Top_OuterRing},
      {351, AimTarget::Top_OuterRing},
      {420, AimTarget::Top_MiddleRing},
      {440, AimTarget::Top_InnerRing},
      {470, AimTarget::Trash},
      {530, AimTarget::Trash},
      {540, AimTarget::Bottom_InnerRing},
      {649, AimTarget::Bottom_OuterRing},
      {790, AimTarget::Bottom_OuterRing},
  };
  for (auto& c : cases) EXPECT_EQ(Control_Input::SegmentAt(c.y, 800, 200, 0), c.aim) << c.y;
}
