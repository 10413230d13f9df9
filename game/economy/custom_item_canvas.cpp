#include "game/economy/custom_item_canvas.h"

#include "engine/motion/moves.h"
#include "engine/ui/scroll_view.h"
#include "game/economy/currency_collection.h"
#include "game/economy/currency_text.h"
#include "game/economy/shop_buy_button.h"
#include "game/economy/soft_currency_buy_button.h"
#include "game/economy/vip.h"
#include "game/economy/vip_promo_dialog.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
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
  savedVIPState = VIP::isVipActived();
  selectItemId = itemGroup->GetEquippedItemId();
  RebuildItems();
  Refresh();
}

void CustomItemCanvas::OnFrame() {
  if (VIP::isVipActived() == savedVIPState) return;
  savedVIPState = !savedVIPState;
  RebuildItems();
  Refresh();
}

std::vector<int> CustomItemCanvas::GetSortedList() const {
  constexpr int most = 256;
  std::vector<int> all;
  for (int id = 0; id < most; id++)
    if (itemGroup->Find(id) && itemGroup->IsShowInSelectionGrid(id)) all.push_back(id);
  std::ranges::sort(all, std::greater(), [this](int id) {
    return std::tuple(itemGroup->IsItemUnlocked(id), itemGroup->Find(id)->tier, id);
  });
  return all;
}

void CustomItemCanvas::RebuildItems() {
  for (Node* old : grid->Children()) Destroy(old);
  ids = GetSortedList();
  for (int id : ids) {
    Node* cell = itemTemplate->Copy(grid.Get());
    cell->name = "Item" + std::to_string(id);
    cell->Get<Button>()->click.Add(this, [this, id] { OnItemSelect(id); });
  }
  grid->Parent()->Get<ScrollView>()->SetPosition({0, 1});
}

// ---- What players do

void CustomItemCanvas::OnItemSelect(int id) {
  GameAudio::PlayButtonSound();
  selectItemId = id;
  Refresh();
  Scale(preview.Get(), 1, 0.3f).Ease(Ease::OutBack).From(Vec2{0.7f, 0.7f});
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
  for (size_t at = 0; at < ids.size(); at++) RefreshItem(cells[at], ids[at]);
  const auto owned = std::ranges::count_if(ids, [this](int id) { return itemGroup->IsItemUnlocked(id); });
  count->text = std::to_string(owned) + "/" + std::to_string(ids.size());
  RefreshInfo();
}

void CustomItemCanvas::RefreshItem(Node* cell, int id) const {
  const auto item = *itemGroup->Find(id);
  const bool worn = itemGroup->GetEquippedItemId() == id, unlocked = itemGroup->IsItemUnlocked(id);
  const bool borrowed = unlocked && !itemGroup->IsDefaultUnlocked(id) && !itemGroup->IsItemUnlockedByCurrency(id);
  cell->Find("Picture")->Get<Image>()->picture = Ref<Picture>(itemGroup->GetThumbnailsSprite(id));
  cell->Find("Chosen")->SetActive(id == selectItemId);
  cell->Find("Vip")->SetActive(borrowed);
  cell->Find("Medal")->SetActive(borrowed && !worn);
  cell->Find("Worn")->SetActive(worn);

  auto price = cell->Find("Price/Currency")->Get<Image>();
  price->node->SetActive(!unlocked);
  price->picture = CurrencyCollection::Get(item.currency).icon;
  auto words = cell->Find("Price/Words")->Get<Label>();
  words->text = worn ? "LK.EQUIPED" : borrowed ? "LK.VIP" : unlocked ? "LK.Looks.Yours" : WithCommas(item.price);
  words->color = worn ? Color::Hex(0x7CF29AFF) : Color();
}

void CustomItemCanvas::RefreshInfo() {
  const auto item = *itemGroup->Find(selectItemId);
  itemName->text = item.name;
  int star = 0;
  for (Node* one : stars->Children()) one->SetActive(star++ < int(item.tier));
  RefreshPreview();
  RefreshBonus();
  RefreshButtons();
  RefreshVipOffer();
  RefreshVip();
}

void CustomItemCanvas::RefreshPreview() {
  const bool set = dynamic_cast<CustomItemGroupBubbleSets*>(itemGroup.get());
  single->node->SetActive(!set);
  if (!set) single->picture = Ref<Picture>(itemGroup->GetPreviewSprites(selectItemId, 0));
  int colour = 0;
  for (auto& bubble : bubbleImgs) {
    bubble->node->SetActive(set);
    if (set) bubble->picture = Ref<Picture>(itemGroup->GetPreviewSprites(selectItemId, ++colour));
  }
}

void CustomItemCanvas::RefreshBonus() {
  using Config = BattleBonusConfig;
  const auto type = itemGroup->GetBattleBonusType(selectItemId);
  bonus->SetActive(type != Model::BattleBonusType::NA);
  if (type == Model::BattleBonusType::NA) return;
  bonus->Find("Sign")->Get<Image>()->picture = Ref<Picture>(BattleBonusCollection::Get().GetSpriteByType(type));
  bonus->Find("Words/Value")->Get<Label>()->text =
      Config::GetFormatValueString(type, itemGroup->GetBattleBonusValue(selectItemId));
  bonus->Find("Words/What")->Get<Label>()->text = Config::GetTypeString(type);
  const int sum = Config::GetBonusValueForLocalPlayer(type);
  bonus->Find("Words/Sum")->SetActive(sum > 0);
  bonus->Find("Words/Sum")->Get<Label>()->text =
      LanguageManager::GetTextFormat("LK.CURRENT_ADVANTAGE", {Config::GetFormatValueString(type, sum)});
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
  vipBuyButton->SetItem(VIP::GetIAPItemIdByVIPLevel(level));
  vipBuyButton->OnPurcahseSuccessEvent.Clear();
  vipBuyButton->OnPurcahseSuccessEvent.Add(this, [level] { VIPUnlockDialog::Show(level); });
  vipPromo->text = LanguageManager::GetTextFormat(
      "LK.VIP.CUSTOM_ITEM.PROMO", {VIP::GetTitleString(level), std::to_string(VIP::GetUnlockedItemCountByLevel(level)),
                                   std::to_string(VIPCollection::GetPromoData().normalDurationInDays)});
}

void CustomItemCanvas::RefreshVip() {
  vip->SetActive(savedVIPState);
  const int days = VIP::VipDaysLeft();
  vip->Get<Label>()->text =
      days ? LanguageManager::GetTextFormat("LK.Looks.VipDays", {std::to_string(days)}) : "LK.Looks.VipLastDay";
}

SCENE_NAMES(CustomItemCanvas, grid, itemTemplate, itemName, preview, stars, single, bubbleImgs, bonus, vip, equipButton,
            buyButton, vipBuyButton, vipPromo, count, SetupBattleGrid, SetupSwitcher, SetupBubble, OnEquip)
