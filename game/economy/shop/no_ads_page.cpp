#include "game/economy/shop/no_ads_page.h"

#include "game/economy/adverts/admob_banner_interstitial.h"
#include "game/economy/purchases/in_app_purchase.h"
#include "game/player_data/items.h"

void noADS::OnStart() {
  buyButton->SetItem(IAPItemIds::VL_NO_ADS);
  AdMobBanner::ShowBanner();  // an example of the advertisements that the purchase removes
  ShowOwned();
}

void noADS::ShowOwned() {
  const bool without = UserDataDictionary::Items().NoAds;
  if (without) AdMobBanner::HideBanner();
  buyButton->node->SetActive(!without);
  restoreButton->SetActive(!without);
  gotIt->SetActive(without);
}

void noADS::OnDisable() { AdMobBanner::HideBanner(); }

void noADS::Restore() { InAppPurchase::Restore(); }

SCENE_NAMES(noADS, buyButton, gotIt, restoreButton, Restore)
