// Full-screen adverts between matches and menus, and a banner while a battle is paused: never for members, nor for
// players who paid to be without. What brings them is an AdvertNetwork: the fair itself, unless somebody else is set.
#pragma once
#include <memory>

#include "services/adverts/adverts.h"

class AdMobBannerInterstitial {
public:
  static void Use(std::unique_ptr<AdvertNetwork> network);
  static void Init();  // has the first one ready
  static void ShowBanner(float showProbability);
};

class AdMobBanner {
public:
  static void ShowBanner();
  static void HideBanner();
};
