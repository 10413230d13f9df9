// A VIP membership: whether it runs, by the game server's clock, and what it opens. `VIP` in the shop sells it.
#pragma once
#include <chrono>
#include <string>

#include "game/foundation/character_name_id.h"

struct VIPData;

class VIPMembership {
public:
  static constexpr const char* expiredNoticeKey = "ShouldShowVIPExpiredNotice";  // its end is still to be told
  static constexpr int maxVipLevel = 4;

  static bool isVipActived();
  static int NextLevel();    // the one above that is offered; 0: none is
  static int VipDaysLeft();  // whole ones; 0 without a membership
  static int VipDaysStart();
  static std::chrono::seconds timeLeft();
  static std::string GetLocalExpireDateString();  // "2026/12/25 18:30"
  static bool CheckIsPurchased(int targetLevel);  // by the device's clock while the server's is unknown

  // While it runs
  static bool IsCharacterUnlockedByVip(CharacterNameID id);
  static bool IsBattleGridUnlockedByVip(int id);
  static bool IsSwitcherUnlockedByVip(int id);
  static bool IsBubbleSetUnlockedByVip(int id);

  // What a level opens, for those who think of having it. Without what everybody has.
  static bool OpensCharacter(int level, CharacterNameID id);
  static int GetUnlockedCharacterCountByLevel(int level, bool isCeleb, bool includeDefaults = false);
  static int GetUnlockedItemCountByLevel(int level);
  static int GetLevelForBattleGrid(int id);  // the lowest that lends it; 0: none does
  static int GetLevelForSwitcher(int id);
  static int GetLevelForBubbleSet(int id);

protected:
  static int CurrentLevel();

private:
  static bool CheckCharacterCouldBeUnlockedByVip(const VIPData* level, CharacterNameID id, bool includeDefaults);
};
