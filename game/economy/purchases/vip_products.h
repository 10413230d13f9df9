// The VIP memberships that the store sells: the product for each level, its bonus days, and what happens after payment.
#pragma once
#include <string>

#include "engine/core/hook.h"
#include "game/economy/purchases/iap_item_ids.h"
#include "game/player_data/vip_membership.h"

class VIPProducts : public VIPMembership {
public:
  // Players who upgrade their membership, or renew it shortly before it ends, get free days.
  static bool isInVipEndPromo();
  static bool isInVipStartPromo();
  static int GetVipUpgradeBonusDays(int targetLevel);
  static bool ShouldShowUpgradePrice() { return isVipActived() && !isInVipEndPromo(); }
  static bool ShouldShowUpgradeBonus(int targetLevel);

  // The product that the shop sells for a VIP level; UNKNOWN if there is none.
  static IAPItemIds GetFullPriceIapIdByVIPLevel(int level);
  static IAPItemIds GetIAPItemIdByVIPLevel(int level);
  static int GetVipLevelFromIAPIds(IAPItemIds id);  // 0: not a VIP product
  static bool IsUpgrade(IAPItemIds id) { return id >= IAPItemIds::VIP_1_TO_2 && id <= IAPItemIds::VIP_3_TO_4; }
  static bool IsOutranked(IAPItemIds id);  // true if the player's current level is higher
  static bool IsOffered(IAPItemIds id);    // true for all products that aren't memberships
  static bool Buy(IAPItemIds id);          // false if the player's current level is higher
  static void BuyVIPFull(IAPItemIds id);
  static void BuyVIPUpgrade(IAPItemIds id);

  static std::string GetTitleString(int level);
  static std::string GetDurationText(IAPItemIds id);  // "30 days", for upgrades "Until 2026/12/25"

  static inline Hook<void()> onMembershipStarted;

protected:
  static void StartMembership(int level, int days);
};
