#include "game/economy/vip/vip_promo_dialog.h"

#include "game/economy/vip/vip.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_collection.h"

void VIPPromoGroup::Setup(int level, const std::string& titleKey, bool showBonus) {
  const bool offered = level && VIP::IsOffered(VIP::GetFullPriceIapIdByVIPLevel(level));
  node->SetActive(offered);
  if (!offered) return;
  buyButton->SetItem(VIP::GetFullPriceIapIdByVIPLevel(level));
  buyButton->OnPurcahseSuccessEvent.Clear();
  buyButton->OnPurcahseSuccessEvent.Add(this, [level] {
    VIPPromoDialog::Hide();
    VIPUnlockDialog::Show(level);
  });
  titleTxt->text = LanguageManager::GetTextFormat(
      titleKey, {VIP::GetTitleString(level), std::to_string(VIPCollection::GetPromoData().normalDurationInDays)});
  medalCtrl->SetVIPMedal(level);
  bonusObject->SetActive(showBonus);
  bonusTxt->text = LanguageManager::GetTextFormat("LK.VIP.PROMO.FREE_DAY_BONUS",
                                                  {std::to_string(VIP::GetVipUpgradeBonusDays(level))});
}

void VIPPromoDialog::Show() {
  const int level = UserDataDictionary::Items().VipLevel;
  if (level >= 1 && level <= VIP::maxVipLevel) DynamicUISingleton::Show();
}

void VIPPromoDialog::OnShow() {
  const int level = UserDataDictionary::Items().VipLevel, next = VIP::NextLevel();
  const VIPData* renewed = VIPCollection::GetHighestUpTo(level);
  currVip->Setup(renewed ? renewed->level : 0, "LK.VIP.PROMO.RENEW", false);
  promoVip->Setup(next, "LK.VIP.PROMO.UPGRADE_TO", VIP::ShouldShowUpgradeBonus(next));
  const bool losesFighters = lent->SetLentFighters(level);
  lent->node->Parent()->SetActive(losesFighters);
  farewell->SetActive(losesFighters && !VIP::isVipActived());
  ShowTimeLeft(level);
}

void VIPPromoDialog::ShowTimeLeft(int level) {
  auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
  const int days = VIP::VipDaysLeft(), seconds = int(VIP::timeLeft().count());
  const std::string title = VIP::GetTitleString(level);
  auto setTitle = [&](const char* key, std::vector<std::string> values) {
    values.insert(values.begin(), title);
    titleTxt->text = LanguageManager::GetTextFormat(std::string("LK.VIP.PROMO.TITLE.") + key, values);
  };
  const bool lastDay = VIP::isVipActived() && days < 1;
  if (!VIP::isVipActived()) setTitle("EXPIRED", {});
  else if (!lastDay) setTitle("NOTICE", {std::to_string(days)});
  else setTitle("NOTICE.0DAY", {std::to_string(seconds / 3600), twoDigits(seconds / 60 % 60), twoDigits(seconds % 60)});
  if (lastDay) titleTxt->color = Color::Hex(0xF4515FFF);
}

void VIPUnlockDialog::Show(int level) {
  if (level < 1 || level > VIP::maxVipLevel) return;
  auto dialog = instance();
  dialog->medalCtrl->SetVIPMedal(level);
  dialog->items->SetVIPItems(level);
  dialog->expireTxt->text =
      LanguageManager::GetTextFormat("LK.VIP.UNLOCK.EXPIRE_DATE", {VIP::GetLocalExpireDateString()});
  const int fighters = VIP::GetUnlockedCharacterCountByLevel(level, false, true) +
                       VIP::GetUnlockedCharacterCountByLevel(level, true, true);
  dialog->characterInfoTxt->text =
      LanguageManager::GetTextFormat("LK.VIP.UNLOCK.CHARACTER_INFO", {std::to_string(fighters)});
  DynamicUISingleton::Show();
  GameAudio::sound().PlayOneShot(dialog->giftSFX.Get());
}

SCENE_NAMES(VIPPromoGroup, titleTxt, bonusTxt, bonusObject, buyButton, medalCtrl)
SCENE_NAMES(VIPPromoDialog, titleTxt, lent, farewell, currVip, promoVip)
SCENE_NAMES(VIPUnlockDialog, medalCtrl, items, expireTxt, characterInfoTxt, giftSFX)
