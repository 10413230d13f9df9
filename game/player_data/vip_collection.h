// What each level of a VIP membership opens, and for how long memberships run. The operators can replace both.
#pragma once
#include "game/player_data/cosmetics.h"

struct VIPData {
  std::string name, title;  // title: key of what its medal is called
  int level = 0;
  bool isPopular = false;
  std::string medalImgName;
  bool unlockCharacters = false, unlockCelebs = false, unlockCustomizableItems = false;
  CustomizationTier maxUnlockedItemTier{};
  bool unlockBundle = false;  // the starter bundle, which is no level
};
SCENE_RECORD(VIPData, name, title, level, isPopular, medalImgName, unlockCharacters, unlockCelebs,
             unlockCustomizableItems, maxUnlockedItemTier, unlockBundle)

struct VIPPromo {  // in days
  int normalDurationInDays = 30;
  int eventDaysBeforeVIPFinish = 7, eventDaysAfterVIPStart = 3;
  int freeDaysForAfterVIPStartPromo = 3, freeDaysForNormal = 5, freeDaysForBeforeVIPEndPromo = 0;
  int freeDaysForNewUserGiftVIP = 3;
  int levelForNewUserGiftVIP = 2;
};
SCENE_RECORD(VIPPromo, normalDurationInDays, eventDaysBeforeVIPFinish, eventDaysAfterVIPStart,
             freeDaysForAfterVIPStartPromo, freeDaysForNormal, freeDaysForBeforeVIPEndPromo, freeDaysForNewUserGiftVIP,
             levelForNewUserGiftVIP)

class VIPCollection : public Asset {
public:
  std::vector<VIPData> vipList;
  VIPPromo promo;

  static VIPCollection& instance();
  static const VIPPromo& GetPromoData() { return instance().promo; }
  static const VIPData* GetVipDataFromLevel(int level);  // null when there is none
  static const VIPData* GetHighestUpTo(int level);        // a member's own, or the next below when that is gone
  static const VIPData* GetBundleData();
  static bool IsPopular(int level);
  static Picture* GetMedalSpriteFromLevel(int level);

  static void SetupVIPFromRemoteConfig();
  static void SetupVIPDataFromJson(const std::string& json);  // {"data":[...]}; "" changes nothing
  static void SetupVIPPromoFromJson(const std::string& json);
};
SCENE_RECORD(VIPCollection, vipList, promo)
std::unique_ptr<VIPCollection> LoadAsset(const std::string& path, VIPCollection*);
