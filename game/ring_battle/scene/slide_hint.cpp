#include "game/ring_battle/scene/slide_hint.h"

#include "engine/core/clock.h"
#include "engine/ui/canvas.h"
#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/controls/model_manager.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/model/ring_lane.h"
#include "game/foundation/device_based_data.h"
#include "game/ring_battle/scene/instance_animator.h"
#include "game/ring_battle/scene/line_controller.h"

using namespace Model;

// The device stores under this key that a player has shot into a ring.
static constexpr const char* HAS_SHOT = "hasShotClassic";

void SlideHint::OnEnable() {
  wanted = !DeviceBasedData::GetBoolFlag(HAS_SHOT, false);
  auto& events = Model_Events::Instance();
  Listen(events.OnShotRefused, &SlideHint::OnShotRefused);
  Listen(events.OnPlayerShot, &SlideHint::OnPlayerShot);
}

void SlideHint::OnPlayerShot(float, Player who, AimTarget aim, BubbleTypes, BubbleTypes, BubbleTypes, bool) {
  if (!wanted || !IsRingAim(aim) || InstanceAnimator::Match().Side(who).control != SideControl::Person) return;
  wanted = false;
  DeviceBasedData::SetBoolFlag(HAS_SHOT, true);
}

bool SlideHint::ShouldShow() const {
  return wanted && now.scale > 0 && Model_Manager::Instance()->Working() &&
         CurrentMatch()->gamePhase == GamePhase::Gameplay && InstanceAnimator::Match().Side(Player::One).CanShoot();
}

void SlideHint::Show(const Control_Input& control) {
  const BallSwipeParent& queue = InstanceAnimator::Match().Side(Player::One).queue;
  const RingSide& target = InstanceAnimator::Match().Side(Player::Two);
  const int lane = target.LaneThatPops(queue.loaded);
  if (lane == 0 && target.LaneThatPops(queue.next) > 0) return ShowTap(control.ButtonSwitcher->node);
  auto canvas = CanvasOf(node);
  ShowDrag(control, canvas->FromPixels({0, canvas->ToPixels(Start()).y + LineController::DragInto(lane)}).y);
}

SCENE_NAMES(SlideHint)
