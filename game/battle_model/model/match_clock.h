// How long a match may take, and how its clock runs. What is only tuned stands in model_constants.h, which far fewer
// files need.
#pragma once
#include <array>

namespace Model::Model_Constants {

inline constexpr float TimeScale = 1.5f;                                       // model seconds in a shown one
inline constexpr std::array<int, 4> GameDurationOptions = {-1, 99, 120, 180};  // shown seconds; -1 has no countdown

}  // namespace Model::Model_Constants
