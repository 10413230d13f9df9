// A VIP membership: whether it runs, by the game server's clock, what it opens, and what its player hears of it.
#pragma once
#include <chrono>
#include <string>

#include "game/economy/iap_item_ids.h"
#include "game/foundation/character_name_id.h"

struct VIPData;

class VIP {
public:
  static constexpr int maxVipLevel = 4;

  static bool isVipActived();
  static bool canUpgrade();
  static int VipDaysLeft();  // whole ones; 0 without a membership
  static int VipDaysStart();
  static std::chrono::seconds timeLeft();
  static std::string GetLocalExpireDateString();  // "2026/12/25 18:30"

  // Who moves up, or renews near the end, gets days for nothing.
  static bool isInVipEndPromo();
  static bool isInVipStartPromo();
  static int GetVipUpgradeBonusDays(int targetLevel);
  static bool CheckIsPurchased(int targetLevel);  // by the device's clock while the server's is unknown
  static bool ShouldShowUpgradePrice() { return isVipActived() && !isInVipEndPromo(); }
  static bool ShouldShowUpgradeBonus(int targetLevel);

  // Products: what a button for a level sells now, and what a sold one gives. 0 is none.
  static IAPItemIds GetFullPriceIapIdByVIPLevel(int level);
  static IAPItemIds GetIAPItemIdByVIPLevel(int level);
  static int GetVipLevelFromIAPIds(IAPItemIds id);
  static bool IsUpgrade(IAPItemIds id) { return id >= IAPItemIds::VIP_1_TO_2 && id <= IAPItemIds::VIP_3_TO_4; }
  static bool IsOutranked(IAPItemIds id);  // a higher one runs: this one would bring nothing
  static bool Buy(IAPItemIds id);          // false: it was outranked
  static void BuyVIPFull(IAPItemIds id);
  static void BuyVIPUpgrade(IAPItemIds id);

  // While it runs
  static bool IsCharacterUnlockedByVip(CharacterNameID id);
  static bool IsBattleGridUnlockedByVip(int id);
  static bool IsSwitcherUnlockedByVip(int id);
  static bool IsBubbleSetUnlockedByVip(int id);

  // What a level opens, for those who think of having it. Without what everybody has.
  static int GetUnlockedCharacterCountByLevel(int level, bool isCeleb, bool includeDefaults = false);
  static int GetUnlockedItemCountByLevel(int level);
  static int GetLevelForBattleGrid(int id);  // the lowest that lends it; 0: none does
  static int GetLevelForSwitcher(int id);
  static int GetLevelForBubbleSet(int id);
  static std::string GetTitleString(int level);

  static void Init();                    // the player's record is here: the reminder of the end may come once
  static void DeInit();                  // the player has left
  static void ApplyFreeVIPForNewUser();  // a present, once
  static void NoticeVIPExpire();         // on the title screen
  static void SetShouldShowVIPExpiredNotice(bool value);  // its end is still to be told

private:
  static int CurrentLevel();
  static void RunTimeNoticeVIPExpire();
  static void NoticeVIPAlreadyExpired();
  static bool Opens(const VIPData* level, CharacterNameID id, bool includeDefaults);
};
