// How large the battle's board is. What is only tuned stands in model_constants.h, which far fewer files need.
#pragma once

namespace Model::Model_Constants {

inline constexpr int TargetBubblePoolSize = 5;  // bubbles in flight for each side
inline constexpr int OuterRingSize = 17, MiddleRingSize = 13, InnerRingSize = 9;
inline constexpr int OuterRingBridge = 8, MiddleRingBridge = 6, InnerRingBridge = 4;  // the middle slots

}  // namespace Model::Model_Constants
