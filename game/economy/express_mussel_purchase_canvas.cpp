#include "game/economy/express_mussel_purchase_canvas.h"

#include "game/economy/mvc_mussel_tracker.h"
#include "game/economy/watch_ads_button.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

bool ExpressMusselPurchaseCanvas::IsEnough(int mussels) {
  if (MVC_MusselTracker::GetMusselCount() >= mussels) return true;
  Show();
  return false;
}

void ExpressMusselPurchasePanel::OnEnable() {
  countTxt->text = "x" + std::to_string(count);
  if (!watchAds)
    return buyButton->Setup(std::to_string(count) + " Mussels", price, Currency::PEARL, [this] { OnReward(); });
  watchAdsButton->SetCallbacks([self = Ref(this)] {
    if (self) self->OnReward();
  });
  if (!WatchAdsButton::IsAdsReady()) node->SetActive(false);
}

void ExpressMusselPurchasePanel::OnReward() {
  MVC_MusselTracker::AddMussels(count);  // the button plays the sound of a purchase
  ExpressMusselPurchaseCanvas::Hide();
  if (UserDataDictionary::Items().Mussels >= MVC_MusselTracker::MAX_MUSSELS)
    DialogManager::Show("CONGRATULATIONS!", "YOU HAVE EARNED THE MAXIMUM AMOUNT OF MUSSELS", "OK");
}

SCENE_NAMES(ExpressMusselPurchaseCanvas)
SCENE_NAMES(ExpressMusselPurchasePanel, count, price, watchAds, buyButton, watchAdsButton, countTxt)
