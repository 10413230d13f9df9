// Buys products from the store, and reports prices and results.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "game/economy/purchases/iap_item_ids.h"
#include "services/store/store.h"

class InAppPurchase {
public:
  static inline Global<Event<IAPItemIds>> OnPurchaseSuccess;                   // after the item was granted
  static inline Global<Event<IAPItemIds, const std::string&>> OnPurchaseFail;  // the reason is for logging only

  static void Use(std::unique_ptr<Store> store);  // replaces the default store, OpenLocalStore()
  static void InitializePurchasing();

  static bool CanBuy(IAPItemIds id) { return !PriceOf(id).text.empty(); }
  static Store::Price PriceOf(IAPItemIds id);
  static void Buy(IAPItemIds id);
  static void Restore();
  static bool Refund(IAPItemIds id);  // returns pearls or shells; false if the price was real money
};
