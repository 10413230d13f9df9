// The levels of the adventure: opponents, rewards, and the scores that earn stars.
#pragma once

class AdventureLevelDataCollection {
public:
  static int GetCurrentStarsByScore(int score);  // 0 to 3, by the level that is played
};
