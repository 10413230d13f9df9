// An animation of shells or pearls that fly to a balance display.
#pragma once
#include <optional>

#include "engine/core/component.h"
#include "engine/core/global.h"

class Picture;

class FlyingCoins : public Component {
public:
  static constexpr float flightSeconds = 0.7f;  // time until the first coin arrives
  static void SetNextStart(const Node* pack);   // the next coins start at `pack`, not at the screen's centre
  static void FlyInto(const Node* purse, Picture* coin, int count);

private:
  void FlyCoin(Picture* coin, int number, Vec2 start, Vec2 purse);

  static inline Global<std::optional<Vec2>> nextStart;  // in screen pixels

  SCENE_COMPONENT(FlyingCoins, Component)
};
