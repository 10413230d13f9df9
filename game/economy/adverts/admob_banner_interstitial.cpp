#include "game/economy/adverts/admob_banner_interstitial.h"

#include "engine/core/global.h"
#include "engine/core/random.h"
#include "game/economy/adverts/built_in_ads.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_membership.h"
#include "services/adverts/local_adverts.h"

namespace {
struct Adverts {
  std::shared_ptr<AdvertNetwork> network;
  bool isLoading = false, loaded = false, showAdsAfterLoading = false;
};
Global<Adverts> adverts;

void RequestInterstitial();

bool HasNoAds() { return UserDataDictionary::Items().NoAds || VIPMembership::isVipActived(); }

void Show() {
  adverts->loaded = adverts->showAdsAfterLoading = false;
  adverts->network->Show(RequestInterstitial);  // loads the next advertisement when this one closes
}

void RequestInterstitial() {
  if (!adverts->network || adverts->isLoading) return;
  adverts->isLoading = true;
  adverts->network->Load([](bool loaded) {
    adverts->isLoading = false;
    adverts->loaded = loaded;
    if (!loaded) adverts->showAdsAfterLoading = false;
    else if (adverts->showAdsAfterLoading) Show();
  });
}
}  // namespace

void AdMobBannerInterstitial::Use(std::unique_ptr<AdvertNetwork> network) { adverts->network = std::move(network); }

void AdMobBannerInterstitial::Init() {
  if (!adverts->network) Use(std::make_unique<LocalAdverts>(BuiltInAd::ShowInterstitial, AdBanner::SetShown));
  if (!adverts->loaded) RequestInterstitial();
}

void AdMobBannerInterstitial::ShowBanner(float showProbability) {
  if (!adverts->network || HasNoAds() || !Chance(showProbability)) return;
  if (adverts->loaded) return Show();
  adverts->showAdsAfterLoading = true;
  RequestInterstitial();
}

void AdMobBanner::ShowBanner() {
  if (adverts->network && !HasNoAds()) adverts->network->SetBanner(true);
}

void AdMobBanner::HideBanner() {
  if (adverts->network) adverts->network->SetBanner(false);
}
