// Offers more pearls or shells: packs, an advertisement video for a reward, or the shop.
#pragma once
#include "engine/core/hook.h"
#include "engine/ui/label.h"
#include "game/economy/currency/currency_button.h"
#include "game/foundation/dynamic_panel.h"
#include "game/foundation/item_ids.h"

class ExpressPurchaseCurrencyCanvas : public DynamicUISingleton<ExpressPurchaseCurrencyCanvas> {
public:
  static void Show(Currency currency, bool missing = true);  // missing: the panel says that the balance is too low

  static inline Hook<void(Currency)> visitShop;  // opens the shop's page that sells this currency

  void OnShop();

  void OnEnable() override;
  void OnDisable() override { CurrencyButton::OnReturnToPurchase->RaiseEach(); }

private:
  void OnBalanceChanged();  // closes the panel when the balance has grown

  Ref<Label> message1, message2;
  Ref<Node> pearlsPanel, shellsPanel;
  Ref<Node> shop, shopBlockedNote;  // the shop button; the note that replaces it during a match
  Currency currency{};
  int previousBalance = 0;

  SCENE_COMPONENT(ExpressPurchaseCurrencyCanvas, DynamicUISingleton<ExpressPurchaseCurrencyCanvas>)
};

// Offers shells. A player without any can't start an online or LAN match.
class ExpressShellPurchaseCanvas {
public:
  static void Show() { ExpressPurchaseCurrencyCanvas::Show(Currency::SHELL); }
  static bool IsNoShellAndShowExpressPurchase();  // true: the player has no shells, and the offer has been opened
};
