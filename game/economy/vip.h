// A VIP membership as it is sold, and what its player hears of it.
#pragma once
#include <string>

#include "engine/core/hook.h"
#include "game/economy/iap_item_ids.h"
#include "game/player_data/vip_membership.h"

class VIP : public VIPMembership {
public:
  // Who moves up, or renews near the end, gets days for nothing.
  static bool isInVipEndPromo();
  static bool isInVipStartPromo();
  static int GetVipUpgradeBonusDays(int targetLevel);
  static bool ShouldShowUpgradePrice() { return isVipActived() && !isInVipEndPromo(); }
  static bool ShouldShowUpgradeBonus(int targetLevel);

  // Products: what a button for a level sells now, and what a sold one gives. 0 is none.
  static IAPItemIds GetFullPriceIapIdByVIPLevel(int level);
  static IAPItemIds GetIAPItemIdByVIPLevel(int level);
  static int GetVipLevelFromIAPIds(IAPItemIds id);
  static bool IsUpgrade(IAPItemIds id) { return id >= IAPItemIds::VIP_1_TO_2 && id <= IAPItemIds::VIP_3_TO_4; }
  static bool IsOutranked(IAPItemIds id);  // a higher one runs: this one would bring nothing
  static bool IsOffered(IAPItemIds id);    // or it is no membership
  static bool Buy(IAPItemIds id);          // false: it was outranked
  static void BuyVIPFull(IAPItemIds id);
  static void BuyVIPUpgrade(IAPItemIds id);

  static std::string GetTitleString(int level);

  static void Init();                    // the player's record is here: the reminder of the end may come once
  static void DeInit();                  // the player has left
  static void ApplyFreeVIPForNewUser();  // a present, once
  static void NoticeVIPExpire();         // on the title screen
  static inline Hook<bool()> pastLobby;  // online, from the choice of the fighters on: nothing may come between
  static void SetShouldShowVIPExpiredNotice(bool value);  // its end is still to be told

private:
  static bool IsReminderDue();
  static void RunTimeNoticeVIPExpire();
  static void NoticeVIPAlreadyExpired();
};
