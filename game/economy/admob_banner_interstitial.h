// Full-screen adverts between matches and menus, and a banner while a battle is paused. What brings them is an
// AdvertNetwork: the fair itself, unless somebody else is set.
#pragma once
#include <memory>

#include "services/adverts/adverts.h"

class AdMobBannerInterstitial {
public:
  static void Use(std::unique_ptr<AdvertNetwork> network);
  static void Init();                             // has the first one ready
  static void ShowBanner(float showProbability);  // never to members, nor to players who paid to be without
};

class AdMobBanner {
public:
  static void ShowBanner();  // never to players who paid to be without
  static void HideBanner();
};
