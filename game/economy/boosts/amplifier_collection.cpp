#include "game/economy/boosts/amplifier_collection.h"

#include "engine/core/log.h"
#include "game/economy/boosts/battle_enhancer_collection.h"
#include "game/economy/boosts/discount.h"
#include "game/foundation/json_asset.h"
#include "game/foundation/language_manager.h"

std::unique_ptr<AmplifierCollection> LoadAsset(const std::string& path, AmplifierCollection*) {
  return LoadJsonAsset<AmplifierCollection>(path);
}

AmplifierCollection& AmplifierCollection::instance() { return Catalogue<AmplifierCollection>("AmplifierCollection"); }

static AmplifierTypeData Find(BPAmplifierType type) {
  auto& all = AmplifierCollection::instance().typeDataList;
  auto found = std::ranges::find(all, type, &AmplifierTypeData::amplifierType);
  if (found != all.end()) return *found;
  LogError("Cannot find AmplifierTypeData with type " + NameOf(type));
  return {};
}

std::string AmplifierCollection::GetName(BPAmplifierType type) { return LanguageManager::GetText(Find(type).name); }
std::string AmplifierCollection::GetDesc(BPAmplifierType type) { return LanguageManager::GetText(Find(type).desc); }
Picture* AmplifierCollection::GetIcon(BPAmplifierType type) { return Find(type).icon.Get(); }

AmplifierPriceData AmplifierCollection::GetPriceData(BPAmplifierType type, int percentage) {
  for (auto& one : instance().priceDataList)
    if (one.amplifierType == type && one.percent == percentage) return one;
  LogError("Cannot find amplifier price with " + NameOf(type) + " " + std::to_string(percentage) + "%");
  return {.amplifierType = type, .percent = percentage};
}

int AmplifierPriceData::GetPromoPrice() const { return Discount(Model::BattleBonusType::AMPLIFIER_DISCOUNT).Of(price); }
