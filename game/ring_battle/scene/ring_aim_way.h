// The whole way that an aim would send a shot, as faint dots below the bubbles: round the other rings, and for
// one that comes back over the middle and round the own ones. Two arrows point home, so that nobody is surprised by it.
#pragma once
#include "engine/graphics/effects/sprite_line.h"
#include "engine/graphics/sprite.h"
#include "game/battle_model/controls/control_base.h"

class RingAimWay : public Control_Base<RingAimWay> {
public:
  Ref<SpriteLine> dots;
  std::vector<Ref<Sprite>> arrows;

  void OnFrame() override;

private:
  int LaneToShow() const;  // 0 for none
  void Show(int lane, bool comesHome);

  std::pair<int, bool> shown{-1, false};

  SCENE_COMPONENT(RingAimWay, Control_Base<RingAimWay>)
};
