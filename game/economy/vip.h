// A VIP membership: whether it runs, by the game server's clock, what it opens, and what its player hears of it.
#pragma once
#include <string>

#include "game/foundation/character_name_id.h"

struct VIPData;

class VIP {
public:
  static bool isVipActived();
  static int VipDaysLeft();  // whole ones; 0 without a membership

  // While it runs
  static bool IsCharacterUnlockedByVip(CharacterNameID id);
  static bool IsBattleGridUnlockedByVip(int id);
  static bool IsSwitcherUnlockedByVip(int id);
  static bool IsBubbleSetUnlockedByVip(int id);

  // What a level opens, for those who think of having it. Without what everybody has.
  static int GetUnlockedCharacterCountByLevel(int level);
  static int GetUnlockedItemCountByLevel(int level);
  static std::string GetTitleString(int level);

  static void Init();                    // the player's record is here: the reminder of the end may come once
  static void DeInit();                  // the player has left
  static void ApplyFreeVIPForNewUser();  // a present, once
  static void NoticeVIPExpire();         // on the title screen
  static void SetShouldShowVIPExpiredNotice(bool value);  // its end is still to be told

private:
  static void NoticeVIPAlreadyExpired();
  static bool Opens(const VIPData* level, CharacterNameID id);
};
