// The kinds of bubble, and the groups of kinds that the rules treat alike.
#pragma once
#include "engine/core/names.h"

namespace Model {

enum class BubbleTypes {
  NA = 0,  // an empty place
  Red = 1,
  Blue = 2,
  Yellow = 3,
  Purple = 4,
  Orange = 5,
  Green = 6,
  Rainbow = 7,
  Stunner = 8,
  CannonBall = 9,
  Eraser = 10,
  Ink = 11,
  SPD_Full = 12,  // armour: unharmed, hit once, hit twice
  SPD_FirstHit = 13,
  SPD_SecondHit = 14,
  Virus = 15,
  RainbowTransformer = 16,
};
SCENE_ENUM(BubbleTypes, NA, Red, Blue, Yellow, Purple, Orange, Green, Rainbow, Stunner, CannonBall, Eraser, Ink,
           SPD_Full, SPD_FirstHit, SPD_SecondHit, Virus, RainbowTransformer)

constexpr bool IsRegularColour(BubbleTypes t) { return t >= BubbleTypes::Red && t <= BubbleTypes::Green; }
constexpr bool IsArmour(BubbleTypes t) { return t >= BubbleTypes::SPD_Full && t <= BubbleTypes::SPD_SecondHit; }
constexpr int HitsToClear(BubbleTypes t) {  // hits needed to empty the bubble's slot
  return t == BubbleTypes::NA ? 0 : t == BubbleTypes::SPD_Full ? 3 : t == BubbleTypes::SPD_FirstHit ? 2 : 1;
}
constexpr bool IsMiddleSuper(BubbleTypes t) {
  return t == BubbleTypes::CannonBall || t == BubbleTypes::Virus || t == BubbleTypes::RainbowTransformer;
}
constexpr bool IsSuperType(BubbleTypes t) {
  return IsMiddleSuper(t) || t == BubbleTypes::Stunner || t == BubbleTypes::Eraser;
}

}  // namespace Model
