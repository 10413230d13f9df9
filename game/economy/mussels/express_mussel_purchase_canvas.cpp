#include "game/economy/mussels/express_mussel_purchase_canvas.h"

#include "engine/ui/touch_router.h"
#include "game/economy/adverts/watch_ads_button.h"
#include "game/economy/mussels/mvc_mussel_tracker.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/purse.h"

bool ExpressMusselPurchaseCanvas::HasEnoughOrOffersMore(int mussels) {
  if (MVC_MusselTracker::GetMusselCount() >= mussels) return true;
  Show();
  return false;
}

void ExpressMusselPurchaseCanvas::OnFrame() {
  for (auto offer : node->AllInChildren<ExpressMusselPurchasePanel>(true)) offer->Refresh();
  const bool full = MVC_MusselTracker::GetMusselCount() == MVC_MusselTracker::MAX_MUSSELS;
  timerTxt->text = LanguageManager::GetTextFormat(full ? "LK.Mussels.Why" : "LK.Mussels.Next",
                                                  {MVC_MusselTracker::GetTimeTilNextMussel()});
  if (full && Reachable(node)) Leave();  // waits while a dialog or an advertisement covers the panel
}

void ExpressMusselPurchasePanel::Refresh() {
  const int offered = MVC_MusselTracker::GetOfferedCount(count, watchAds);
  node->SetActive(offered > 0 && (!watchAds || WatchAdsButton::IsAdsReady()));
  countTxt->text = "x" + std::to_string(offered);
}

void ExpressMusselPurchasePanel::OnEnable() {
  if (watchAds) return watchAdsButton->SetCallbacks(IfHere(&ExpressMusselPurchasePanel::OnReward));
  const std::string name = LanguageManager::Counted("LK.Count.Mussels", count);
  buyButton->Setup(name, price, Currency::PEARL, [this] { OnReward(); });
  buyButton->SetCustomCanBuyCheck([this] { return MVC_MusselTracker::GetOfferedCount(count, false) > 0; },
                                  [] { DialogManager::Show("LK.Mussels.Title", "LK.Mussels.GrewBack", "OK"); });
  buyButton->SetItemPicture(node->Find("Icon")->Get<Image>()->picture.Get());
}

void ExpressMusselPurchasePanel::OnReward() {
  MVC_MusselTracker::AddMussels(count);
  GameAudio::PlayPurchaseSound();
  ExpressMusselPurchaseCanvas::Hide();
  if (Mussels() >= MVC_MusselTracker::MAX_MUSSELS)
    DialogManager::Show("LK.Mussels.Most.Title", "LK.Mussels.Most", "OK");
}

SCENE_NAMES(ExpressMusselPurchaseCanvas, timerTxt)
SCENE_NAMES(ExpressMusselPurchasePanel, count, price, watchAds, buyButton, watchAdsButton, countTxt)
