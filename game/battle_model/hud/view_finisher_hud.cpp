#include "game/battle_model/hud/view_finisher_hud.h"

#include "engine/ui/entrance.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/view_core.h"
#include "game/foundation/language_manager.h"

using Model::Model_Core;
using Phase = Model_Core::RozAzOr_Phase;

void View_FinisherHud::OnEnable() {
  if (!CurrentMatch()) return;
  Listen(Model::Model_Events::Instance().OnModelStart, &View_FinisherHud::Close);
  for (auto& part : ordinary) HidePart(*part);
  for (auto& score : {LeftScore, RightScore}) score->node->SetActive(false);
  Sign->SetActive(false);
  InkLeft->text.clear();
  const bool throwsHere = BattleSide::IsPlayedHere(CurrentMatch()->RozAzOr_Player->ID);
  SignWords->text = throwsHere ? "LK.Finisher.Tap" : "LK.Finisher.HoldOn";
}

void View_FinisherHud::HidePart(Node& part) {
  if (!part.Active()) return;
  hiddenParts.push_back(Ref(&part));
  if (auto entrance = part.Get<Entrance>()) entrance->Leave();
  else part.SetActive(false);
}

void View_FinisherHud::MoveScoresToCorners() {
  HidePart(*ordinaryScoreBoard);
  auto& view = *View_Core::Instance();
  ordinaryScores[0] = std::exchange(view.LeftPlayer->ScoreText, LeftScore);
  ordinaryScores[1] = std::exchange(view.RightPlayer->ScoreText, RightScore);
}

void View_FinisherHud::Close() {
  node->SetActive(false);
  for (auto& part : std::exchange(hiddenParts, {})) part->SetActive(true);
  if (!ordinaryScores[0]) return;
  auto& view = *View_Core::Instance();
  view.LeftPlayer->ScoreText = std::exchange(ordinaryScores[0], {});
  view.RightPlayer->ScoreText = std::exchange(ordinaryScores[1], {});
}

void View_FinisherHud::OnFrame() {
  if (!CurrentMatch()) return;
  if (!ordinaryScores[0] && Clock->node->Parent()->Active()) MoveScoresToCorners();
  const auto& model = *CurrentMatch();
  const bool shooting = model.RozAzOr_CurrentPhase == Phase::Shooting;
  if (shooting)  // the rings no longer cover the corners
    for (auto& score : {LeftScore, RightScore}) score->node->SetActive(true);
  Sign->SetActive(shooting);
  InkLeft->node->SetActive(shooting);
  const int left = int(model.RozAzOr_InkBubbles.size()) - model.RozAzOr_InkIndex;
  if (shooting && std::exchange(shownLeft, left) != left)
    InkLeft->text = LanguageManager::GetTextFormat("LK.Finisher.Left", {std::to_string(left)});
  ColourClock(shooting ? model.RozAzOr_TimeRemaining : LAST_SECONDS);
}

void View_FinisherHud::ColourClock(float left) {
  const bool hurry = left < LAST_SECONDS;
  const float beat = hurry ? std::max(0.0f, 1 - std::fmod(LAST_SECONDS - left, 0.5f) * 4) : 0;
  Clock->color = hurry ? ALARM_COLOR : Color{};
  Clock->node->scale = Vec2{1, 1} * (1 + 0.15f * beat);
}

SCENE_NAMES(View_FinisherHud, ordinary, ordinaryScoreBoard, LeftScore, RightScore, Sign, SignWords, InkLeft, Clock)
