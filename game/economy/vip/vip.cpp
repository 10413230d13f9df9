#include "game/economy/vip/vip.h"

#include "game/economy/vip/vip_bonus_panel.h"
#include "game/economy/vip/vip_promo_dialog.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/firebase_db_cache.h"
#include "game/player_data/items.h"
#include "game/player_data/once.h"
#include "game/player_data/unsaved_changes.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_collection.h"

namespace {

constexpr const char *freeMembershipKey = "FreeVIPForNewUser", *checkerKey = "VIP_EXPIRE_CHECKER";
Global<bool> couldShowVIPFinishNotice{true};

}  // namespace

SET_HOOK(VIPProducts::onMembershipStarted, [] { VIP::SetShouldShowVIPExpiredNotice(true); })

void VIP::Init() { couldShowVIPFinishNotice = isVipActived(); }

void VIP::DeInit() {
  couldShowVIPFinishNotice = false;
  MainThreadDispatcher::StopRepeat(checkerKey);
}

void VIP::SetShouldShowVIPExpiredNotice(bool value) {
  StoredFlag{expiredNoticeKey} = value;
  MainThreadDispatcher::StopRepeat(checkerKey);
  if (value) MainThreadDispatcher::InvokeRepeat(checkerKey, RunTimeNoticeVIPExpire, 0, 1);
}

void VIP::ApplyFreeVIPForNewUser() {
  auto& promo = VIPCollection::GetPromoData();
  if (StoredFlag{freeMembershipKey} || !VIPCollection::GetVipDataFromLevel(promo.levelForNewUserGiftVIP)) return;
  const UnsavedChanges::Receipt once;
  StoredFlag{freeMembershipKey} = true;
  StartMembership(promo.levelForNewUserGiftVIP, promo.freeDaysForNewUserGiftVIP);
  VIPBonusPanel::Show();
  couldShowVIPFinishNotice = false;
}

bool VIP::IsReminderDue() {
  if (!isVipActived() || !couldShowVIPFinishNotice || FirebaseDB_Cache::IsRecordStale()) return false;
  // Without a level to renew or upgrade to, the reminder would have nothing to offer.
  if (!VIPCollection::GetVipDataFromLevel(CurrentLevel()) && !NextLevel()) return false;
  const int days = VipDaysLeft();
  return days <= 3 || days == 5 || days == 7;
}

void VIP::NoticeVIPExpire() {
  if (IsReminderDue()) {
    couldShowVIPFinishNotice = false;
    VIPPromoDialog::Show();
  }
  NoticeVIPAlreadyExpired();
  MainThreadDispatcher::StopRepeat(checkerKey);
  if (isVipActived()) MainThreadDispatcher::InvokeRepeat(checkerKey, RunTimeNoticeVIPExpire, 0, 1);
}

void VIP::RunTimeNoticeVIPExpire() {
  if (!blocksNotices() && !DialogManager::IsAnyOpen()) NoticeVIPAlreadyExpired();
}

void VIP::NoticeVIPAlreadyExpired() {
  if (FirebaseDB_Cache::IsRecordStale()) return;  // the membership may have been renewed on another device
  if (Character_GlobalInfo::battleIsRunning || !NFServerTime::isServerTimeActive() || isVipActived()) return;
  if (!StoredFlag{expiredNoticeKey}) return;
  SetShouldShowVIPExpiredNotice(false);
  // Unequips cosmetic items that only the membership had unlocked.
  auto& items = UserDataDictionary::Items();
  items.TrySetToDefaultBattleBubble();
  items.TrySetToDefaultBattleGrid();
  items.TrySetToDefaultSwitcher();
  VIPPromoDialog::Show();
}
