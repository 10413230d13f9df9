// Full-screen adverts between matches and menus, and a banner while a battle is paused. What brings them is an
// AdvertNetwork; without one there are none.
#pragma once
#include <functional>
#include <memory>

class AdvertNetwork {
public:
  virtual ~AdvertNetwork() = default;
  virtual void Load(std::function<void(bool loaded)> done) = 0;  // answers on the main thread
  virtual void Show(std::function<void()> closed) = 0;           // what was loaded
  virtual void SetBanner(bool shown) = 0;                        // along the lower edge of the screen
};

class AdMobBannerInterstitial {
public:
  static void Use(std::unique_ptr<AdvertNetwork> network);
  static void Init();                             // has the first one ready
  static void ShowBanner(float showProbability);  // never to players who paid to be without
};

class AdMobBanner {
public:
  static void ShowBanner();  // never to players who paid to be without
  static void HideBanner();
};
