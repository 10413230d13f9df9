// The products of the store: the keys that it knows them by, and what kind each is.
#pragma once
#include <string>
#include <vector>

#include "game/economy/iap_item_ids.h"
#include "services/store/store.h"

class IapItemInfo {
public:
  struct IapItemData {
    IAPItemIds id{};
    std::string iosKey, androidKey;  // the second one serves on every device
    ProductType type = ProductType::Consumable;
    int numberBasedId = -1;  // by which the oldest menus buy

    IapItemData& AddiOSKey(std::string key) { return iosKey = std::move(key), *this; }
    IapItemData& AddAndroidKey(std::string key) { return androidKey = std::move(key), *this; }
    IapItemData& SetType(ProductType kind) { return type = kind, *this; }
    IapItemData& SetNumKey(int number) { return numberBasedId = number, *this; }
  };
  static const std::vector<IapItemData>& allIAPItems();  // look-ups take the first that fits

  // What isn't in the table has an empty key, is consumable, and reads as UNKNOWN.
  static std::string GetPlatformId(IAPItemIds id) { return GetAndroidKey(id); }
  static std::string GetAndroidKey(IAPItemIds id);
  static std::string GetIOSKey(IAPItemIds id);
  static ProductType GetItemType(IAPItemIds id);
  static IAPItemIds GetIAPItemIdsFromString(const std::string& key);
  static IAPItemIds GetIAPItemIdsFromNumber(int number);
  static std::string GetPlatformIdFromNumberbasedKey(int number);
  static bool GetAvailableToPurchase(IAPItemIds id);  // now, in the store

  static std::string ToString();

private:
  static std::vector<IapItemData> InitIAPItems();
};
