#include "game/economy/boosts/battle_enhancer_item.h"

#include <algorithm>

#include "game/battle_model/model/match_clock.h"

using Model::BattleEnhancerType;

BattleEnhancerItem BattleEnhancerItem::FromInt(int value) {
  return {BattleEnhancerType{value / TYPE_FACTOR}, value % TYPE_FACTOR / LEVEL_FACTOR, value % LEVEL_FACTOR};
}

bool BattleEnhancerItem::IsValid(BattleEnhancerType type, int level) {
  return type != BattleEnhancerType::NA && level >= 1 && level <= Model::Model_Constants::Max_BattleEnhancerLevel;
}

std::string BattleEnhancerItem::ToString() const {
  return "[BattleEnhancerItem: lv" + std::to_string(level) + " " + NameOf(enhancerType) + " x" + std::to_string(count) +
         "]";
}

float BattleEnhancerItem::ActiveSeconds() const {
  using namespace Model::Model_Constants;
  return Model::SecondsPerLevel(enhancerType) * float(std::clamp(level, 1, Max_BattleEnhancerLevel)) * TimeScale;
}

// ---- Stocks

BattleEnhancerList BattleEnhancerList::FromIntArray(const std::vector<int>& values) {
  BattleEnhancerList list;
  for (int value : values) list.items.push_back(BattleEnhancerItem::FromInt(value));
  return list;
}

std::vector<int> BattleEnhancerList::ToIntArray() const {
  std::vector<int> values;
  for (auto& item : items)
    if (item.enhancerType != BattleEnhancerType::NA) values.push_back(item.ToInt());
  return values;
}

static auto Find(auto& items, BattleEnhancerType type, int level) {
  return std::ranges::find_if(items, [=](auto& item) { return item.enhancerType == type && item.level == level; });
}

int BattleEnhancerList::GetCount(BattleEnhancerType type, int level, int defaultValue) const {
  auto found = Find(items, type, level);
  return found == items.end() ? defaultValue : found->count;
}

BattleEnhancerItem& BattleEnhancerList::FindOrAdd(BattleEnhancerType type, int level) {
  auto found = Find(items, type, level);
  return found == items.end() ? items.emplace_back(type, level, 0) : *found;
}

void BattleEnhancerList::SetCount(BattleEnhancerType type, int level, int count) {
  FindOrAdd(type, level).count = std::clamp(count, 0, BattleEnhancerItem::MAX_HOLD_COUNT);
}

void BattleEnhancerList::AddToCount(BattleEnhancerType type, int level, int diff) {
  SetCount(type, level, GetCount(type, level) + diff);
}

std::string BattleEnhancerList::ToString() const {
  std::string all;
  for (auto& item : items) all += "\r\n  " + item.ToString() + ", ";
  return "[BattleEnhancerList " + all + "]";
}
