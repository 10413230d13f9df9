#include "game/ring_battle/scene/line_controller.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch.h"
#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/model/model_core.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/choices.h"
#include "game/player_data/once.h"
#include "game/player_data/purse.h"
#include "game/ring_battle/rules/global_info.h"
#include "game/ring_battle/scene/instance_animator.h"

using namespace Model;

static bool IsDemo() { return ActiveScene() == "DemoScene"; }
bool LineController::Counts() const { return !IsDemo(); }

void LineController::OnCreate() {
  auto& events = InstanceAnimator::Instance()->events;
  events.OnStock.Add(this, &LineController::OnStock);
  display.emplace(events);
}

// ---- A match begins

void LineController::SetUp(Model_Core& model, const MatchSetup& setup) {
  model.Feature_Powerup = Model_Core::PowerupFeatureMode::Disabled;  // the classic battle has its own special bubbles
  model.Feature_StunBreak = false;
  endFrame = 0;
  match = InstanceAnimator::Instance()->BuildBoard(SetupFor(setup));
  display->Start(*match, model);
}

RingSetup LineController::SetupFor(const MatchSetup& setup) const {
  RingSetup ring = RingSetup::Of(setup);
  for (BubbleTypes kind : SPECIAL_KINDS) ring.stock[PlaceOfSpecial(kind)] = *PurseOf(kind);
  if (IsDemo()) ring.shotLimit = 100;
  ring.botHoldsFire = !Once::isInkUpInteractiveTutorialPlayed;
  return ring;
}

void LineController::Step(Model_Core& model) {
  for (auto player : {&model.Player1, &model.Player2}) ForwardInput(*player);
  match->Step();
  display->Update();
  if (match->Result() != GameResult::NA) End(model);
}

void LineController::End(Model_Core& model) {
  if (!endFrame) endFrame = now.frame;
  if (endFrame == now.frame) return;  // wait a frame, so that the view shows the last pops
  // The winner's remaining bubbles pop for points, but without points if a bot won or the time ran out. If the time ran
  // out with a draw, all bubbles stay. A bot also gets no finisher.
  const bool botWon = match->Side(Player::Two).control == SideControl::Bot && !IsWinOfPlayer1(match->Result());
  if (botWon) model.Feature_RozAzOr = false;
  using enum Model_Core::BubblesLeft;
  model.Feature_BubblesLeft = match->Result() == GameResult::Timeout_Draw ? Stay
                              : botWon || IsTimeout(match->Result())      ? Pop
                                                                          : PopForPoints;
  model.SetGameEndResult(match->Result());
}

// ---- Player input

static GlobalInfo Drags() { return GlobalInfo::Of(int(TouchReferenceHeight()), ControllerSensitivity()); }

std::optional<AimTarget> LineController::AimFor(float drag) const {
  static constexpr float MIN_DRAG = 0.01f;                                            // part of the screen's height
  if (std::abs(drag) <= MIN_DRAG * TouchReferenceHeight()) return AimTarget::Cancel;  // a tap
  return AimInto(Drags().LaneOf(drag));
}

float LineController::DragInto(int lane) {
  return lane == 0 ? -Drags().innerAimDifference * 0.6f : Drags().BallEntryIdToAimLineMoveDifferentY(lane);
}

void LineController::ForwardInput(Model_Player& player) {
  const Player id = player.ID;
  const RingSide& side = match->Side(id);
  if (side.control != SideControl::Person) return;  // bots and peers send their intents to the match directly
  if (player.TryAimAt() == AimTarget::Cancel) match->StopAiming(id);
  else if (player.TryAimAt() != AimTarget::NA) match->MoveAimLine(id, LaneFor(player.TryAimAt()));
  if (std::exchange(player.TryShoot, false)) ShootBubble(id, LaneFor(player.AimTarget()));
  player.SetTryAimAt(AimTarget::NA);
  if (std::exchange(player.TrySwitch, false)) match->SwitchBall(id);
  // In a puzzle, the buttons write the chosen colour into the copy that the screen draws.
  if (player.model.PlayerPicksBubbles(id) && player.LoadedBubble != side.queue.loaded)
    match->Request(id, {.kind = RingIntent::Kind::Choose, .bubble = player.LoadedBubble});
}

void LineController::ShootBubble(Player who, int lane) {
  match->MoveAimLine(who, lane);
  match->ShootBubble(who);
}

void LineController::OnStock(Player, BubbleTypes kind, int change) {
  auto& purse = *PurseOf(kind);
  if (change > 0) purse += change;
  else if (!purse.Spend(-change)) LogWarning("A special bubble was loaded that isn't there");
}

void LineController::OnFrame() {
  if (match) display->MoveShots();
}

SCENE_NAMES(LineController)
