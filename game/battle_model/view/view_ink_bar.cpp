#include "game/battle_model/view/view_ink_bar.h"

#include "engine/motion/moves.h"
#include "game/battle_model/controls/current_match.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/adventure_records.h"

using Phase = Model::Model_Core::RozAzOr_Phase;

// How much of the full bottle's picture is shown at 0% and at 100% ink.
static constexpr float LOW_IMAGE_FILL_AMOUNT = 0.2f, HIGH_IMAGE_FILL_AMOUNT = 0.65f;
static const Color FILLING = Color::Hex(0xff5a6eff), FULL = Color::Hex(0x5fe07aff);

void View_InkBar::OnStart() {
  const auto model = CurrentMatch();
  if (!model) return;
  const bool won = model->RozAzOr_Player && model->RozAzOr_Player->ID == Model::Player::One;
  if (!model->Feature_RozAzOr || !IsAdventureBattle(model->gameMode) || !won) return node->SetActive(false);
  Init(GetAdventureProgressForCurrentCharacter().GetCurrentLevelData().InkPercentage);
}

void View_InkBar::Init(int collected) {
  initAmount = _inkAmount = std::clamp(collected, 0, 100);
  if (_inkAmount == 100) return node->SetActive(false);
  SetImages(false);
  UpdateInkMeterFullAmountUI();
}

void View_InkBar::SetInkAmount(int amount) {
  amount = std::clamp(amount, 0, 100);
  if (amount == _inkAmount) return;
  _inkAmount = amount;
  UpdateInkMeterFullAmountUI();
  if (amount == 100) PlayInkMeterChangeToFullAnimation();
}

void View_InkBar::SetImages(bool isBroken) {
  for (auto& image : {emptyMeterImg, fullMeterImg, arrowImg}) image->node->SetActive(!isBroken);
  brokenMeterImg->node->SetActive(isBroken);
  for (auto& image : {fullGlowMeterImg, inkBlobImg}) image->node->SetActive(false), image->color = {};
  inkBlobImg->node->scale = {1, 1};
  arrowImg->color = FILLING;
}

void View_InkBar::UpdateInkMeterFullAmountUI() {
  const float share = float(_inkAmount) / 100;
  fullMeterImg->fill = std::lerp(LOW_IMAGE_FILL_AMOUNT, HIGH_IMAGE_FILL_AMOUNT, share);
  arrowImg->node->rect->position = Lerp(arrowLowPos->rect->position, arrowHighPos->rect->position, share);
  amountText->text = std::to_string(_inkAmount) + "%";
}

// ---- Motion

void View_InkBar::OnFrame() {
  if (!CurrentMatch()) return;
  const auto& model = *CurrentMatch();
  switch (model.RozAzOr_CurrentPhase) {
    case Phase::Setup: lastModelInkIndex = model.RozAzOr_InkIndex; break;
    case Phase::Shooting:
    case Phase::WaitingForLastHit:
      SetInkAmount(initAmount + model.RozAzOr_InkIndex);
      if (std::exchange(lastModelInkIndex, model.RozAzOr_InkIndex) != model.RozAzOr_InkIndex)
        PlayInkMeterChangeAnimation();
      break;
    case Phase::Ended:
      if (std::exchange(fullyInkAnimPlayed, true)) break;
      if (_inkAmount == 100) PlayFullMeterAnim();
      else Scale(node, 0, 0.8f).Ease(Ease::InBack).Delay(2);
      break;
    default: break;
  }
}

void View_InkBar::PlayInkMeterChangeAnimation() {
  arrowPunch.Kill();
  arrowImg->node->scale = {1, 1};
  arrowPunch = PunchScale(arrowImg->node, {0.1f, 0.1f}, 0.25f, 1, 1);
}

void View_InkBar::PlayInkMeterChangeToFullAnimation() {
  GameAudio::sound().PlayOneShot(fullMeterSFX.Get());
  arrowImg->color = FULL;
  Change(fullMeterImg.Get(), &Image::fill, 1.0f, 0.7f);
}

// The full bottle glows and trembles, bursts, and its ink runs out.
Sequence View_InkBar::PlayFullMeterAnim() {
  Sequence burst(this);
  burst.Then([this] {
    emptyMeterImg->node->SetActive(false);
    fullGlowMeterImg->node->SetActive(true);
    fullGlowMeterImg->color = {};
  });
  burst.Append(Fade(fullGlowMeterImg.Get(), 0.5f, 0.3f).Loops(7));
  burst.Join(Shake(node, 2, {6, 6}, 30, 90, false));
  burst.Join(Fade(arrowImg.Get(), 0, 2));
  burst.At(1.4f, [this] { GameAudio::sound().PlayOneShot(largeBlobClip.Get()); });
  burst.Then([this] {
    arrowPunch.Kill();
    arrowImg->node->SetActive(false);
    inkBlobImg->node->SetActive(true);
  });
  burst.Append(Scale(inkBlobImg->node, {1, 1}, 0.3f).From(Vec2{}));
  burst.Then([this] {
    SetImages(true);
    inkBlobImg->node->SetActive(true);
    opponentInked->Raise();
    inkBlobFX->Play();
  });
  burst.Wait(1.8f);
  burst.Then([this] { inkBlobFX->Stop(); });
  burst.Append(Fade(inkBlobImg.Get(), 0, 0.8f));
  return burst;
}

SCENE_NAMES(View_InkBar, emptyMeterImg, fullMeterImg, fullGlowMeterImg, brokenMeterImg, inkBlobImg, arrowImg,
            amountText, inkBlobFX, largeBlobClip, fullMeterSFX, arrowLowPos, arrowHighPos)
