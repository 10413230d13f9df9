#include "game/economy/boosts/battle_enhancer_collection.h"

#include "engine/core/log.h"
#include "game/economy/boosts/discount.h"
#include "game/foundation/json_asset.h"
#include "game/foundation/language_manager.h"

using Model::BattleBonusType;
using Model::BattleEnhancerState;
using Model::BattleEnhancerType;

SCENE_RECORD(BattleEnhancerCollection, items, blockIcon, buttonBGList, bubbleBGList, sfxList, priceList)

std::unique_ptr<BattleEnhancerCollection> LoadAsset(const std::string& path, BattleEnhancerCollection*) {
  return LoadJsonAsset<BattleEnhancerCollection>(path);
}

BattleEnhancerCollection& BattleEnhancerCollection::instance() {
  return Catalogue<BattleEnhancerCollection>("BattleEnhancerCollection");
}

// ---- Looks and sounds

static const auto* Find(const auto& list, const auto& field, auto wanted, const std::string& complaint) {
  auto found = std::ranges::find(list, wanted, field);
  if (found == list.end()) LogError(complaint + NameOf(wanted));
  return found == list.end() ? nullptr : &*found;
}

const BattleEnhancerAssets* BattleEnhancerCollection::Get(BattleEnhancerType type) {
  return Find(instance().items, &BattleEnhancerAssets::type, type, "Cannot find BattleEnhancer with type ");
}

static std::string KeyOf(BattleEnhancerType type) { return "Lk.BattleEnhancer." + std::to_string(int(type)); }

std::string BattleEnhancerCollection::GetName(BattleEnhancerType type) {
  return Get(type) ? LanguageManager::GetText(KeyOf(type)) : "";
}

std::string BattleEnhancerCollection::GetDesc(BattleEnhancerType type) {
  return Get(type) ? LanguageManager::GetText(KeyOf(type) + ".dec") : "";
}

Picture* BattleEnhancerCollection::GetIcon(BattleEnhancerType type, bool isOpponent) {
  auto assets = Get(type);
  return !assets ? nullptr : isOpponent ? assets->opponentIcon.Get() : assets->icon.Get();
}

Picture* BattleEnhancerCollection::GetButtonBG(BattleEnhancerState state) {
  auto found = Find(instance().buttonBGList, &BattleEnhancerButtonBG::state, state,
                    "Cannot find battle enhancer button bg by state: ");
  return found ? found->buttonBG.Get() : nullptr;
}

Clip* BattleEnhancerCollection::GetSFX(BattleEnhancerState state) {
  auto found = Find(instance().sfxList, &BattleEnhancerSFX::state, state, "Cannot find battle enhancer sfx by state: ");
  return found ? found->sfx.Get() : nullptr;
}

Picture* BattleEnhancerCollection::GetChatBubbleBG(BattleEnhancerType type) {
  for (auto& entry : instance().bubbleBGList)
    if (std::ranges::count(entry.typeList, type)) return entry.bubbleBG.Get();
  LogError("Cannot find battle enhancer bubble bg by enhancerType: " + NameOf(type));
  return nullptr;
}

bool BattleEnhancerCollection::GetIsDebuffType(BattleEnhancerType type) {
  auto found = Find(instance().items, &BattleEnhancerAssets::type, type, "Cannot find battle enhancer by type: ");
  return found && found->isDebuffType;
}

// ---- Prices

int BattleEnhancerPriceData::GetPromoPrice() const { return Discount(BattleBonusType::ENHANCER_DISCOUNT).Of(price); }

BattleEnhancerPriceData BattleEnhancerCollection::GetPriceData(BattleEnhancerType type, int level, int count) {
  for (auto& pack : instance().priceList)
    if (pack.enhancerType == type && pack.level == level && pack.count == count) return pack;
  return {type, level, 1, Currency::PEARL, 99999};
}

std::vector<BattleEnhancerPriceData> BattleEnhancerCollection::GetAllPriceDataByType(BattleEnhancerType type) {
  std::vector<BattleEnhancerPriceData> packs;
  std::ranges::copy_if(instance().priceList, std::back_inserter(packs),
                       [=](auto& pack) { return pack.enhancerType == type; });
  return packs;
}
