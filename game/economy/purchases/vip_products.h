// The VIP memberships that the store sells: the product for each level, its bonus days, and what happens after payment.
#pragma once
#include <string>

#include "engine/core/hook.h"
#include "game/economy/purchases/iap_item_ids.h"
#include "game/player_data/vip_membership.h"

class VIPProducts : public VIPMembership {
public:
  // Members who buy a higher level get free days. Their number depends on whether the current membership has just
  // started (`isInVipStartPromo`) or ends soon (`isInVipEndPromo`).
  static bool isInVipEndPromo();
  static bool isInVipStartPromo();
  static int GetVipUpgradeBonusDays(int targetLevel);
  static bool ShouldShowUpgradePrice() { return isVipActived() && !isInVipEndPromo(); }
  static bool ShouldShowUpgradeBonus(int targetLevel);

  static IAPItemIds GetFullPriceIapIdByVIPLevel(int level);  // UNKNOWN if the level doesn't exist
  // The product that the shop sells to this player for a VIP level: the upgrade from the current level while
  // `ShouldShowUpgradePrice()` is true, otherwise a membership at full price. UNKNOWN if there is none.
  static IAPItemIds GetIAPItemIdByVIPLevel(int level);
  static int GetVipLevelFromIAPIds(IAPItemIds id);  // 0: not a VIP product
  static bool IsUpgrade(IAPItemIds id) { return id >= IAPItemIds::VIP_1_TO_2 && id <= IAPItemIds::VIP_3_TO_4; }
  static bool IsOutranked(IAPItemIds id);  // true if the player's current level is higher
  static bool IsOffered(IAPItemIds id);    // false for a membership that the player can't buy now
  static bool Buy(IAPItemIds id);          // starts a paid membership; false if the player's current level is higher
  static void BuyVIPFull(IAPItemIds id);
  static void BuyVIPUpgrade(IAPItemIds id);

  static std::string GetTitleString(int level);
  static std::string GetDurationText(IAPItemIds id);  // "30 days", for upgrades "Until 2026/12/25"

  static inline Hook<void()> onMembershipStarted;

protected:
  static void StartMembership(int level, int days);
};
