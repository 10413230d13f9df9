#include "game/player_data/custom_item_groups.h"

#include "game/foundation/language_manager.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/items.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_membership.h"

using Item = CustomItemGroupBase::Item;

std::vector<int> CustomItemGroupBase::GetAllIds() const {
  constexpr int most = 256;
  std::vector<int> all;
  for (int id = 0; id < most; id++)
    if (!IsClansDefault(id) && Find(id)) all.push_back(id);
  return all;
}

int CustomItemGroupBase::GetEquippedItemId() const {
  if (IsItemUnlocked(Selected())) return Selected();
  // While the server's time is unknown, keep the selection: a VIP membership may still include the item.
  if (NFServerTime::isServerTimeActive()) Selected() = 0;
  return 0;
}

template <class Look>
static std::optional<Item> Numbered(const std::optional<Look>& look, const std::string& titles) {
  if (!look) return std::nullopt;
  return Item{*look, LanguageManager::GetText(titles + look->image), look->type};
}

// ---- Boards

std::optional<Item> CustomItemGroupBattleGrid::Find(int id) const {
  return Numbered(BattleGridCollection::instance().GetBattleGridByID(id, true), "LK.BattleGridTitle.");
}
Picture* CustomItemGroupBattleGrid::GetPreviewSprites(int id, int subItemId) const {
  return BattleGridCollection::instance().GetBattleGridTileSpriteByID(id);
}
bool CustomItemGroupBattleGrid::Owned(int id, bool includeVip) const {
  return UserDataDictionary::Items().GetBattleGridUnlocked(id, includeVip);
}
void CustomItemGroupBattleGrid::SetUnlock(int id, bool unlock) {
  UserDataDictionary::Items().SetBattleGridUnlocked(id, unlock);
}
int CustomItemGroupBattleGrid::GetVIPLevel(int id) const { return VIPMembership::GetLevelForBattleGrid(id); }
DataStructs::Settings::Stored<int>& CustomItemGroupBattleGrid::Selected() const {
  return UserDataDictionary::Settings().SelectedBattleGrid;
}

// ---- Switchers

std::optional<Item> CustomItemGroupSwitcher::Find(int id) const {
  return Numbered(SwitcherCollection::instance().GetSwitcherByID(id, true), "LK.SwitcherTitle.");
}
Picture* CustomItemGroupSwitcher::GetPreviewSprites(int id, int subItemId) const {
  return SwitcherCollection::instance().GetSwitcherSpriteByID(id, 1);
}
bool CustomItemGroupSwitcher::Owned(int id, bool includeVip) const {
  return UserDataDictionary::Items().GetSwitcherUnlocked(id, includeVip);
}
void CustomItemGroupSwitcher::SetUnlock(int id, bool unlock) {
  UserDataDictionary::Items().SetSwitcherUnlocked(id, unlock);
}
int CustomItemGroupSwitcher::GetVIPLevel(int id) const { return VIPMembership::GetLevelForSwitcher(id); }
DataStructs::Settings::Stored<int>& CustomItemGroupSwitcher::Selected() const {
  return UserDataDictionary::Settings().SelectedSwitcher;
}

// ---- Bubble sets

std::optional<Item> CustomItemGroupBubbleSets::Find(int id) const {
  auto set = BubblesCollection::instance().getBubblesByFamily(BubbleFamily(id), true);
  if (!set) return std::nullopt;
  return Item{*set, LanguageManager::GetText("LK.BubbleTitle." + NameOf(set->family)), set->tier};
}
Picture* CustomItemGroupBubbleSets::GetPreviewSprites(int id, int subItemId) const {
  return BubblesCollection::instance().GetBubbleSpriteByFamilyAndType(BubbleFamily(id), Model::BubbleTypes(subItemId));
}
bool CustomItemGroupBubbleSets::Owned(int id, bool includeVip) const {
  return UserDataDictionary::Items().GetBubbleUnlocked(id, includeVip);
}
void CustomItemGroupBubbleSets::SetUnlock(int id, bool unlock) {
  UserDataDictionary::Items().SetBubbleUnlocked(id, unlock);
}
int CustomItemGroupBubbleSets::GetVIPLevel(int id) const { return VIPMembership::GetLevelForBubbleSet(id); }
DataStructs::Settings::Stored<int>& CustomItemGroupBubbleSets::Selected() const {
  return UserDataDictionary::Settings().SelectedBubble;
}
