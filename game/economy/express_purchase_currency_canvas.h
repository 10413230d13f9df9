// Offers more pearls or shells to a player who lacks them: packs, a short film, or the whole shop.
#pragma once
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/foundation/item_ids.h"

class ExpressPurchaseCurrencyCanvas : public DynamicUISingleton<ExpressPurchaseCurrencyCanvas> {
public:
  static void Show(Currency currency, bool missing = true);  // false: somebody only looks into the purse

  void OnShop();

  void OnEnable() override;

private:
  void OnBalanceChanged();  // closes once there is more

  Ref<Label> message1, message2;
  Ref<Node> pearlsPanel, shellsPanel;
  Ref<Node> shop, shopLater;  // the way there, or a word where it is closed
  Currency currency{};
  int before = 0;

  SCENE_COMPONENT(ExpressPurchaseCurrencyCanvas, DynamicUISingleton<ExpressPurchaseCurrencyCanvas>)
};

class ExpressShellPurchaseCanvas {  // the same for shells, which matches against others cost
public:
  static void Show() { ExpressPurchaseCurrencyCanvas::Show(Currency::SHELL); }
  static bool IsNoShellAndShowExpressPurchase();  // true: there was none, and here are some
};
