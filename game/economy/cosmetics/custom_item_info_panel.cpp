#include "game/economy/cosmetics/custom_item_info_panel.h"

#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/economy/vip/vip.h"
#include "game/economy/vip/vip_promo_dialog.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/vip_collection.h"

// ---- The selected item

void CustomItemInfoPanel::Refresh(std::shared_ptr<CustomItemGroupBase> group, int id) {
  const auto item = *group->Find(id);
  itemName->text = item.name;
  int star = 0;
  for (Node* one : stars->Children()) one->SetActive(star++ < int(item.tier));
  battleBonusInfoPanel->Show(*group, id);
  buttonGroup->Refresh(group, id);
  preview->Show(*group, id);
  SetupTopVipButton();
}

void CustomItemInfoPanel::SetupTopVipButton() {
  const bool member = VIP::isVipActived();
  daysLeft->node->SetActive(member);
  const int days = VIP::VipDaysLeft();
  daysLeft->text =
      days ? LanguageManager::GetTextFormat("LK.Looks.VipDays", {std::to_string(days)}) : "LK.Looks.VipLastDay";
  upgradeOffer->SetActive(member && VIP::NextLevel());
  if (upgradeOffer->Active()) topVipBuyButton->SetupVIPPurchase(VIP::NextLevel());
}

// ---- Buttons to buy and equip the item

void CustomItemButtonGroup::Refresh(std::shared_ptr<CustomItemGroupBase> group, int id) {
  const bool equipped = group->GetEquippedItemId() == id;
  equipButton->node->SetActive(group->IsItemUnlocked(id));
  equipButton->interactable = !equipped;
  equipButton->node->InChildren<Label>()->text = equipped ? "LK.EQUIPED" : "LK.EQUIP";

  auto forSale = [group, id] { return !group->IsDefaultUnlocked(id) && !group->IsItemUnlockedByCurrency(id); };
  const auto item = *group->Find(id);
  currencyBuyButton->node->SetActive(forSale());
  currencyBuyButton->Setup(item.name, item.price, item.currency, [group, id] { group->SetUnlock(id, true); });
  currencyBuyButton->SetCustomCanBuyCheck(forSale);
  currencyBuyButton->SetItemPicture(group->GetThumbnailsSprite(id));
  RefreshVipOffer(*group, id);
}

void CustomItemButtonGroup::RefreshVipOffer(const CustomItemGroupBase& group, int id) {
  const int level = group.GetVIPLevel(id);
  const bool offered = level > 0 && !group.IsItemUnlocked(id);
  vipBuyButton->node->SetActive(offered);
  vipPromo->node->SetActive(offered);
  if (!offered) return;
  vipBuyButton->SetupVIPPurchase(level);
  vipPromo->text = LanguageManager::GetTextFormat(
      "LK.VIP.CUSTOM_ITEM.PROMO", {VIP::GetTitleString(level), std::to_string(VIP::GetUnlockedItemCountByLevel(level)),
                                   std::to_string(VIPCollection::GetPromoData().normalDurationInDays)});
}

// ---- VIP offers

void CustomItemVIPBuyButton::SetupVIPPurchase(int itsLevel) {
  level = itsLevel;
  vipIconImg->picture = Ref(VIPCollection::GetMedalSpriteFromLevel(level));
  SetItem(VIP::GetIAPItemIdByVIPLevel(level));
}

void CustomItemVIPBuyButton::OnPurchaseSuccess(IAPItemIds) { VIPUnlockDialog::Show(level); }

SCENE_NAMES(CustomItemInfoPanel, itemName, stars, preview, battleBonusInfoPanel, buttonGroup, daysLeft, upgradeOffer,
            topVipBuyButton)
SCENE_NAMES(CustomItemButtonGroup, equipButton, currencyBuyButton, vipBuyButton, vipPromo)
SCENE_NAMES(CustomItemVIPBuyButton, vipIconImg)
