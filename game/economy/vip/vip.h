// The gift of a VIP membership to new players, and the notices when a membership ends.
#pragma once
#include "engine/core/hook.h"
#include "game/economy/purchases/vip_products.h"

class VIP : public VIPProducts {
public:
  static void Init();    // call it when the player's record has been loaded; one reminder to renew may appear after it
  static void DeInit();  // call it when the player signs out
  static void ApplyFreeVIPForNewUser();  // the gift for new players; only the first call has an effect
  static void NoticeVIPExpire();         // the title screen calls it to show notices that are due
  // True while no notice may appear: from character selection to the end of an online match.
  static inline Hook<bool()> blocksNotices;
  static void SetShouldShowVIPExpiredNotice(bool value);  // true: notify the player when the membership has ended

private:
  static bool IsReminderDue();
  static void RunTimeNoticeVIPExpire();
  static void NoticeVIPAlreadyExpired();
};
