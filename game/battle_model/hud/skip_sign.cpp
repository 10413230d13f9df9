#include "game/battle_model/hud/skip_sign.h"

#include "engine/core/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/touch_router.h"
#include "game/battle_model/controls/current_match.h"
#include "game/widgets/wait_skipping.h"

static bool LiesOnControl(const Node* node) {
  const Graphic* below = GraphicAt(ScreenBox(node).Middle());
  return below && ControlAbove(below->node);
}

void SkipSign::OnLateFrame() {
  static constexpr float PACE = 4;
  auto match = CurrentMatch();
  const bool shown =
      match && match->GameResult() != Model::GameResult::NA && WaitSkipping::IsPossible() && !LiesOnControl(sign->node);
  sign->opacity = std::clamp(sign->opacity + now.delta * (shown ? PACE : -PACE), 0.0f, 1.0f);
}

SCENE_NAMES(SkipSign, sign)
