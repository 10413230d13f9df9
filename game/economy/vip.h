// What a VIP membership opens.
#pragma once
#include "game/characters/character_name_id.h"

class VIP {
public:
  static bool isVipActived();
  static void ApplyFreeVIPForNewUser();  // a present, once
  static void NoticeVIPExpire();
  static bool IsCharacterUnlockedByVip(CharacterNameID id);
  static bool IsBattleGridUnlockedByVip(int id);
  static bool IsSwitcherUnlockedByVip(int id);
  static bool IsBubbleSetUnlockedByVip(int id);
};
