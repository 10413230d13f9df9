// The gift of a VIP membership to new players, and the notices when a membership ends.
#pragma once
#include "engine/core/hook.h"
#include "game/economy/purchases/vip_products.h"

class VIP : public VIPProducts {
public:
  static void Init();                        // when the player's record is loaded: allows one reminder of the end
  static void DeInit();                      // when the player signs out
  static void ApplyFreeVIPForNewUser();      // a gift, once per player
  static void NoticeVIPExpire();             // called by the title screen
  static inline Hook<bool()> blocksNotices;  // true from character selection to the end of an online match: no notices
  static void SetShouldShowVIPExpiredNotice(bool value);  // true: tell the player when it has ended

private:
  static bool IsReminderDue();
  static void RunTimeNoticeVIPExpire();
  static void NoticeVIPAlreadyExpired();
};
