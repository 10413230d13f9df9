// The gift of a VIP membership to new players, and the notices when a membership ends.
#pragma once
#include "engine/core/hook.h"
#include "game/economy/purchases/vip_products.h"

class VIP : public VIPProducts {
public:
  static void Init();                        // after loading the player's record: allows one reminder
  static void DeInit();                      // when the player signs out
  static void ApplyFreeVIPForNewUser();      // the gift; has an effect once per player
  static void NoticeVIPExpire();             // called by the title screen: shows due notices
  static inline Hook<bool()> blocksNotices;  // true from character selection to the end of an online match: no notices
  static void SetShouldShowVIPExpiredNotice(bool value);  // true: notify the player of the end

private:
  static bool IsReminderDue();
  static void RunTimeNoticeVIPExpire();
  static void NoticeVIPAlreadyExpired();
};
