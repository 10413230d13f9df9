#include "game/economy/vip/vip_bonus_panel.h"

#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/vip_collection.h"

void VIPBonusPanel::OnShow() {
  auto& promo = VIPCollection::GetPromoData();
  medalCtrl->SetVIPMedal(promo.levelForNewUserGiftVIP);
  items->SetVIPItems(promo.levelForNewUserGiftVIP);
  descTxt->text =
      LanguageManager::GetTextFormat("LK.VIP.BONUS.DESC", {std::to_string(promo.freeDaysForNewUserGiftVIP)});
  GameAudio::sound().PlayOneShot(giftSFX.Get());
}

SCENE_NAMES(VIPBonusPanel, medalCtrl, items, descTxt, giftSFX)
