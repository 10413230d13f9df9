// Which lane of the classic battle a finger means that was drawn up or down by so many pixels, and back. A longer way
// leads further out.
#pragma once

namespace Model {

struct GlobalInfo {
  static constexpr float MIN_CONTROL_SENSITIVE = -0.5f, MAX_CONTROL_SENSITIVE = 1;  // of the player's setting

  float innerAimDifference, middleAimDifference, outerAimDifference;

  static GlobalInfo Of(int screenHeight, float sensitivity);
  int LaneOf(float drag) const;                               // drawn down (below 0) it aims up
  float BallEntryIdToAimLineMoveDifferentY(int entry) const;  // well inside the band of that lane
};

}  // namespace Model
