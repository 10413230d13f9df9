#include "game/economy/view_panel_out_of_mussels.h"

#include "engine/core/write_number.h"
#include "game/economy/ad_colony_controller.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/purse.h"

static constexpr int One = 300, Four = 1000;  // pearls

void View_Panel_OutOfMussels::OnEnable() {
  Listen(*AdColonyController::OnRequestDone, &View_Panel_OutOfMussels::HideAdButtons);
  Listen(*AdColonyController::OnRequestFail, &View_Panel_OutOfMussels::HideAdButtons);
  AdColonyController::Init();
  Text_PearlCost_One->text = WithCommas(One);
  Text_PearlCost_Four->text = WithCommas(Four);
  NotEnoughPearls->SetActive(false);
  MusselReward->SetActive(false);
  sheet->SetActive(MVC_MusselTracker::GetMusselCount() == 0);
  HideAdButtons();
}

void View_Panel_OutOfMussels::HideAdButtons() {
  for (auto& button : AdButtons) button->SetActive(AdColonyController::isReady());
}

bool View_Panel_OutOfMussels::IsOffered(BuyMussels mussels) {
  return mussels != BuyMussels::Four || MVC_MusselTracker::HasRoomFor(4) || !MVC_MusselTracker::HasRoomFor(1);
}

void View_Panel_OutOfMussels::Button_BuyMussels(BuyMussels mussels) {
  GameAudio::PlayButtonSound();
  if (MVC_MusselTracker::GetMusselCount() >= MVC_MusselTracker::MAX_MUSSELS) return Button_OutOfMussels_Close();
  if (!IsOffered(mussels)) return;
  switch (mussels) {
    case BuyMussels::One: return BuyMusselsWithPearls(1, One);
    case BuyMussels::Four: return BuyMusselsWithPearls(4, Four);
    case BuyMussels::Max: AdColonyController::PlayAd(IfHere(&View_Panel_OutOfMussels::OnVideoFinished));
  }
}

void View_Panel_OutOfMussels::BuyMusselsWithPearls(int musselCount, int PearlCost) {
  const bool paid = Buy(Currency::PEARL, PearlCost, [=] { MVC_MusselTracker::AddMussels(musselCount); });
  NotEnoughPearls->SetActive(!paid);
  if (paid) GameAudio::PlayPurchaseSound();
}

void View_Panel_OutOfMussels::OnVideoFinished() {
  MVC_MusselTracker::AddMussels(MVC_MusselTracker::MAX_MUSSELS);
  GameAudio::PlayPurchaseSound();
  NotEnoughPearls->SetActive(false);
  MusselReward->SetActive(true);
  HideAdButtons();
}

SCENE_NAMES(View_Panel_OutOfMussels, sheet, NotEnoughPearls, MusselReward, Text_PearlCost_One, Text_PearlCost_Four,
            AdButtons, Button_OutOfMussels_Close)
void View_MusselPurchase::OnFrame() {
  node->Get<Button>()->interactable = View_Panel_OutOfMussels::IsOffered(MusselAmount);
}

SCENE_NAMES(View_MusselPurchase, MusselAmount, OutOfMusselsScript)
