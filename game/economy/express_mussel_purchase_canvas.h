// Sells mussels for pearls where a battle needs more of them than the player has.
#pragma once
#include "engine/ui/label.h"
#include "game/economy/soft_currency_buy_button.h"
#include "game/foundation/dynamic_panel.h"

class WatchAdsButton;

class ExpressMusselPurchaseCanvas : public DynamicUISingleton<ExpressMusselPurchaseCanvas> {
public:
  static bool IsEnough(int mussels);  // false: the player has fewer, and is offered more

  Ref<Label> timerTxt;  // how long it takes to wait instead

  void OnShow() override { OnFrame(); }
  void OnFrame() override;  // until all are here

private:
  SCENE_COMPONENT(ExpressMusselPurchaseCanvas, DynamicUISingleton<ExpressMusselPurchaseCanvas>)
};

class ExpressMusselPurchasePanel : public Component {  // one offer
public:
  int count = 1;
  int price = 0;          // pearls
  bool watchAds = false;  // a film instead
  Ref<SoftCurrencyBuyButton> buyButton;
  Ref<WatchAdsButton> watchAdsButton;
  Ref<Label> countTxt;

  void Fit();  // shows itself while it is made, and what it brings
  void OnEnable() override;

private:
  void OnReward();

  SCENE_COMPONENT(ExpressMusselPurchasePanel, Component)
};
