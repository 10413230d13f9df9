#include "game/economy/custom_item_canvas.h"

#include "engine/motion/moves.h"
#include "engine/ui/scroll_view.h"
#include "game/economy/shop_buy_button.h"
#include "game/economy/soft_currency_buy_button.h"
#include "game/economy/vip.h"
#include "game/economy/vip_promo_dialog.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_collection.h"

// ---- Which items

void CustomItemCanvas::SetupBattleGrid(bool on) {
  if (on) Setup(std::make_unique<CustomItemGroupBattleGrid>());
}
void CustomItemCanvas::SetupSwitcher(bool on) {
  if (on) Setup(std::make_unique<CustomItemGroupSwitcher>());
}
void CustomItemCanvas::SetupBubble(bool on) {
  if (on) Setup(std::make_unique<CustomItemGroupBubbleSets>());
}

void CustomItemCanvas::Setup(std::unique_ptr<CustomItemGroupBase> group) {
  itemGroup = std::move(group);
  selectItemId = itemGroup->GetEquippedItemId();
  RebuildItems();
}

void CustomItemCanvas::OnFrame() {
  if (VIP::isVipActived() != savedVIPState) RebuildItems();
}

std::vector<int> CustomItemCanvas::GetSortedList() const {
  std::vector<int> all = itemGroup->Listed();
  std::ranges::sort(all, std::greater(), [this](int id) {
    return std::tuple(itemGroup->IsItemUnlocked(id), itemGroup->Find(id)->tier, id);
  });
  return all;
}

void CustomItemCanvas::RebuildItems() {
  savedVIPState = VIP::isVipActived();
  for (Node* old : grid->Children()) Destroy(old);
  ids = GetSortedList();
  for (int id : ids) {
    Node* cell = itemTemplate->Copy(grid.Get());
    cell->name = "Item" + std::to_string(id);
    cell->Get<Button>()->click.Add(this, [this, id] { OnItemSelect(id); });
  }
  auto list = grid->Parent()->Get<ScrollView>();
  list->SetPosition({0, 1});
  list->ShowChild(grid->Children()[size_t(std::ranges::find(ids, selectItemId) - ids.begin())]);
  Refresh();
}

// ---- What players do

void CustomItemCanvas::OnItemSelect(int id) {
  GameAudio::PlayButtonSound();
  selectItemId = id;
  Refresh();
  Scale(preview->node, 1, 0.3f).Ease(Ease::OutBack).From(Vec2{0.7f, 0.7f});
}

void CustomItemCanvas::OnEquip() {
  itemGroup->SetEquip(selectItemId);
  Refresh();
}

void CustomItemCanvas::OnPurchased() {
  itemGroup->SetUnlock(selectItemId, true);
  Refresh();
}

// ---- What they see

void CustomItemCanvas::Refresh() {
  auto cells = grid->Children();
  for (size_t at = 0; at < ids.size(); at++)
    cells[at]->Get<CustomItemSelectGridItem>()->Setup(*itemGroup, ids[at], ids[at] == selectItemId);
  const auto owned = std::ranges::count_if(ids, [this](int id) { return itemGroup->IsItemUnlocked(id); });
  count->text = std::to_string(owned) + "/" + std::to_string(ids.size());
  RefreshInfo();
}

void CustomItemCanvas::RefreshInfo() {
  const auto item = *itemGroup->Find(selectItemId);
  itemName->text = item.name;
  int star = 0;
  for (Node* one : stars->Children()) one->SetActive(star++ < int(item.tier));
  preview->Show(*itemGroup, selectItemId);
  battleBonusInfoPanel->Show(*itemGroup, selectItemId);
  RefreshButtons();
  RefreshVipOffer();
  RefreshMembership();
}

void CustomItemCanvas::RefreshButtons() {
  const auto item = *itemGroup->Find(selectItemId);
  const bool unlocked = itemGroup->IsItemUnlocked(selectItemId);
  const bool forSale =
      !itemGroup->IsDefaultUnlocked(selectItemId) && !itemGroup->IsItemUnlockedByCurrency(selectItemId);
  const bool worn = itemGroup->GetEquippedItemId() == selectItemId;
  equipButton->node->SetActive(unlocked);
  equipButton->interactable = !worn;
  equipButton->node->InChildren<Label>()->text = worn ? "LK.EQUIPED" : "LK.EQUIP";
  buyButton->node->SetActive(forSale);
  if (forSale) buyButton->Setup(item.name, item.price, item.currency, [this] { OnPurchased(); });
}

void CustomItemCanvas::RefreshVipOffer() {
  const int level = itemGroup->GetVIPLevel(selectItemId);
  const bool offered = level > 0 && !itemGroup->IsItemUnlocked(selectItemId);
  vipBuyButton->node->SetActive(offered);
  vipPromo->node->SetActive(offered);
  if (!offered) return;
  SetupVIPPurchase(*vipBuyButton, level);
  vipPromo->text = LanguageManager::GetTextFormat(
      "LK.VIP.CUSTOM_ITEM.PROMO", {VIP::GetTitleString(level), std::to_string(VIP::GetUnlockedItemCountByLevel(level)),
                                   std::to_string(VIPCollection::GetPromoData().normalDurationInDays)});
}

void CustomItemCanvas::RefreshMembership() {
  daysLeft->node->SetActive(savedVIPState);
  const int days = VIP::VipDaysLeft(), next = UserDataDictionary::Items().VipLevel + 1;
  daysLeft->text =
      days ? LanguageManager::GetTextFormat("LK.Looks.VipDays", {std::to_string(days)}) : "LK.Looks.VipLastDay";
  moveUp->SetActive(savedVIPState && VIP::canUpgrade());
  if (!moveUp->Active()) return;
  nextMedal->picture = Ref(VIPCollection::GetMedalSpriteFromLevel(next));
  SetupVIPPurchase(*topVipBuyButton, next);
}

void CustomItemCanvas::SetupVIPPurchase(ShopBuyButton& button, int level) {
  button.SetItem(VIP::GetIAPItemIdByVIPLevel(level));
  button.OnPurcahseSuccessEvent.Clear();
  button.OnPurcahseSuccessEvent.Add(this, [this, level] {
    RebuildItems();
    VIPUnlockDialog::Show(level);
  });
}

SCENE_NAMES(CustomItemCanvas, grid, stars, itemTemplate, itemName, count, preview, battleBonusInfoPanel, equipButton,
            buyButton, vipBuyButton, vipPromo, daysLeft, moveUp, nextMedal, topVipBuyButton, SetupBattleGrid,
            SetupSwitcher, SetupBubble, OnEquip)
