#include "game/economy/vip.h"

#include "game/foundation/main_thread_dispatcher.h"
#include "game/foundation/not_yet.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/user_data_dictionary.h"

static bool UnlockedByLevel() {
  if (VIP::isVipActived()) NotYet("what VIP memberships unlock");
  return false;
}

bool VIP::isVipActived() {
  auto& items = UserDataDictionary::Items();
  return NFServerTime::isServerTimeActive() && items.VipLevel >= 1 && items.VipLevel <= 4 &&
         NFServerTime::GetUTC() < items.VipExpireTimeUTC();
}

void VIP::SetShouldShowVIPExpiredNotice(bool value) {
  UserDataDictionary::Gamesave().SetGameSaveFlags("ShouldShowVIPExpiredNotice", value);
}

void VIP::Init() { NoticeVIPExpire(); }
void VIP::DeInit() { MainThreadDispatcher::StopRepeat("VIP_EXPIRE_CHECKER"); }
void VIP::ApplyFreeVIPForNewUser() { NotYet("VIP memberships as a present"); }
void VIP::NoticeVIPExpire() {
  if (isVipActived()) NotYet("the reminder of a membership's end");
}

bool VIP::IsCharacterUnlockedByVip(CharacterNameID) { return UnlockedByLevel(); }
bool VIP::IsBattleGridUnlockedByVip(int) { return UnlockedByLevel(); }
bool VIP::IsSwitcherUnlockedByVip(int) { return UnlockedByLevel(); }
bool VIP::IsBubbleSetUnlockedByVip(int) { return UnlockedByLevel(); }
