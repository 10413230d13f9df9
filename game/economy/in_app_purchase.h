// Buys from the store: what can be had for how much, and what became of it.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "game/economy/iap_item_ids.h"
#include "services/store/store.h"

class InAppPurchase {
public:
  static inline Global<Event<IAPItemIds>> OnPurchaseSuccess;  // the player has it; bought for pearls or shells as well
  static inline Global<Event<IAPItemIds, const std::string&>> OnPurchaseFail;  // with the reason, for the log

  static void Use(std::unique_ptr<Store> store);  // another one than the fair's own till
  static void InitializePurchasing();

  static bool CanBuy(IAPItemIds id) { return !PriceOf(id).text.empty(); }
  static Store::Price PriceOf(IAPItemIds id);
  static void Buy(IAPItemIds id);
  static void Restore();
  static bool GiveBack(IAPItemIds id);  // what was paid for it; false: it was no pearls or shells
};
