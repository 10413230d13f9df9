// A VIP membership: whether it runs, by the game server's clock, and what it opens.
#pragma once
#include "game/characters/character_name_id.h"

class VIP {
public:
  static void Init();    // from here on its end is noticed
  static void DeInit();  // and from here on no longer
  static bool isVipActived();
  static void ApplyFreeVIPForNewUser();  // a present, once
  static void NoticeVIPExpire();
  static void SetShouldShowVIPExpiredNotice(bool value);  // its end is still to be told
  static bool IsCharacterUnlockedByVip(CharacterNameID id);
  static bool IsBattleGridUnlockedByVip(int id);
  static bool IsSwitcherUnlockedByVip(int id);
  static bool IsBubbleSetUnlockedByVip(int id);
};
