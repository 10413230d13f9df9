// Previews the whole path of a shot as faint dots below the bubbles: around the opponent's ring and, if it returns,
// across the middle and around the player's own ring. Two arrows then point out the return.
#pragma once
#include "engine/graphics/effects/sprite_line.h"
#include "engine/graphics/sprite.h"
#include "game/battle_model/controls/control_base.h"

class RingAimPath : public Control_Base<RingAimPath> {
public:
  Ref<SpriteLine> dots;
  std::vector<Ref<Sprite>> arrows;

  void OnFrame() override;

private:
  int LaneToShow() const;  // 0 for none
  void Show(int lane, bool returnsToShooter);

  std::pair<int, bool> shown{-1, false};

  SCENE_COMPONENT(RingAimPath, Control_Base<RingAimPath>)
};
