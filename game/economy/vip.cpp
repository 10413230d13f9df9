#include "game/economy/vip.h"

#include "game/foundation/not_yet.h"

static bool NobodyIsVip() {
  NotYet("VIP memberships");
  return false;
}

bool VIP::isVipActived() { return NobodyIsVip(); }
void VIP::ApplyFreeVIPForNewUser() { NobodyIsVip(); }
void VIP::NoticeVIPExpire() { NobodyIsVip(); }
bool VIP::IsCharacterUnlockedByVip(CharacterNameID) { return NobodyIsVip(); }
bool VIP::IsBattleGridUnlockedByVip(int) { return NobodyIsVip(); }
bool VIP::IsSwitcherUnlockedByVip(int) { return NobodyIsVip(); }
bool VIP::IsBubbleSetUnlockedByVip(int) { return NobodyIsVip(); }
