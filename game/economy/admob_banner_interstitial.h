// Full-screen adverts between matches and menus. What brings them is an AdvertNetwork; without one there are none.
#pragma once
#include <functional>
#include <memory>

class AdvertNetwork {
public:
  virtual ~AdvertNetwork() = default;
  virtual void Load(std::function<void(bool loaded)> done) = 0;  // answers on the main thread
  virtual void Show(std::function<void()> closed) = 0;           // what was loaded
};

class AdMobBannerInterstitial {
public:
  static void Use(std::unique_ptr<AdvertNetwork> network);
  static void Init();                             // has the first one ready
  static void ShowBanner(float showProbability);  // never to players who paid to be without
};
