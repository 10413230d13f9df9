// Full-screen advertisements between matches and menus, and a banner while a battle is paused. VIP members and players
// who bought "no ads" see none. An AdvertNetwork supplies the advertisements; the default one shows the game's own.
#pragma once
#include <memory>

#include "services/adverts/adverts.h"

class AdMobBannerInterstitial {
public:
  static void Use(std::unique_ptr<AdvertNetwork> network);
  static void Init();  // loads the first advertisement
  static void ShowBanner(float showProbability);
};

class AdMobBanner {
public:
  static void ShowBanner();
  static void HideBanner();
};
