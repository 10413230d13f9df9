#include "game/battle_model/hud/shot_hint.h"

#include "engine/core/clock.h"
#include "engine/ui/canvas.h"
#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/battle_model/view/current_match.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"

using namespace Model;

static constexpr const char* HAS_SHOT_ONCE = "hasShot";  // under this key on the device

void ShotHint::OnEnable() {
  hasShot = DeviceBasedData::GetBoolFlag(HAS_SHOT_ONCE, false);
  if (!hasShot) Listen(Model_Events::Instance().OnPlayerShot, &ShotHint::OnPlayerShot);
}

bool ShotHint::MayShoot() const {
  auto match = CurrentMatch();
  return !hasShot && match && match->gamePhase == GamePhase::Gameplay && match->gameMode != GameMode::TUTORIAL &&
         match->Player1.IsReady && !MVC_Bot_Base::Plays(Player::One);
}

void ShotHint::OnPlayerShot(float, Player who, AimTarget, BubbleTypes, BubbleTypes, BubbleTypes, bool) {
  if (hasShot || who != Player::One || !MayShoot()) return;
  hasShot = true;
  DeviceBasedData::SetBoolFlag(HAS_SHOT_ONCE, true);
}

void ShotHint::OnFrame() {
  idle = MayShoot() ? idle + now.delta : 0;
  FingerHint::OnFrame();
}

void ShotHint::Show(const Control_Input& control) {
  ShowDrag(control, CanvasOf(node)->FromPixels({0, control.HeightOf(AimTarget::Top_MiddleRing)}).y);
}

SCENE_NAMES(ShotHint)
