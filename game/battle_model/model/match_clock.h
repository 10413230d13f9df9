// Match lengths and the speed of the match clock, which the players see. Times are either model seconds or, where a
// comment says so, clock seconds. Separate from model_constants.h, so that tuning those values recompiles few files.
#pragma once
#include <array>

namespace Model::Model_Constants {

inline constexpr float TimeScale = 1.5f;                                       // model seconds per clock second
inline constexpr std::array<int, 4> GameDurationOptions = {-1, 99, 120, 180};  // clock seconds; -1: no countdown

}  // namespace Model::Model_Constants
