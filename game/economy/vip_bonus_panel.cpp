#include "game/economy/vip_bonus_panel.h"

#include "game/economy/vip.h"
#include "game/economy/vip_collection.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"

void VIPBonusPanel::OnShow() {
  auto& promo = VIPCollection::GetPromoData();
  int level = promo.levelForNewUserGiftVIP;
  auto line = [](const char* key, int count) { return LanguageManager::GetTextFormat(key, {std::to_string(count)}); };
  medal->picture = VIPCollection::GetMedalSpriteFromLevel(level);
  title->text = VIP::GetTitleString(level);
  items->text = line("LK.VIP.ITEM.CHARACTERS", VIP::GetUnlockedCharacterCountByLevel(level)) + "\n" +
                line("LK.VIP.ITEM.EQUIPS", VIP::GetUnlockedItemCountByLevel(level));
  descTxt->text = line("LK.VIP.BONUS.DESC", promo.freeDaysForNewUserGiftVIP);
  GameAudio::sound().PlayOneShot(giftSFX.Get());
}

SCENE_NAMES(VIPBonusPanel, medal, title, items, descTxt, giftSFX)
