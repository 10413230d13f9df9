// What winning a ranked match can bring: games count by it, and leaderboards believe no more.
#pragma once

namespace BattlePoints {

inline constexpr int Win = 40, Loss = 30;  // against an equal

// Percent more: an amplifier, and all looks together, of which each step brings one percent more than the one before.
inline constexpr int BestAmplifier = 100, StepsOfLooks = 6, AllLooks = StepsOfLooks * (StepsOfLooks + 1) / 2;
inline constexpr int BestWin = Win * (100 + BestAmplifier) / 100 * (100 + AllLooks) / 100;

}  // namespace BattlePoints
