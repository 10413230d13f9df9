#include "game/player_data/cosmetics.h"

#include "game/battle_model/model/battle_enhancer.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/foundation/json_asset.h"

SCENE_RECORD(SwitcherData, type, level, image, id, price, battleEnhancerOffer, offerCount, currency)
SCENE_RECORD(BGData, type, level, image, price, id, battleEnhancerOffer, offerCount, currency)
SCENE_RECORD(BubblesData, tier, level, price, battleEnhancerOffer, offerCount, currency, family)
SCENE_RECORD(SwitcherCollection, list)
SCENE_RECORD(BattleGridCollection, list)
SCENE_RECORD(BubblesCollection, list)

CosmeticOffer::CosmeticOffer() : battleEnhancerOffer(Model::BattleEnhancerType::Rebound_Stopper) {}

BGData::BGData() {
  image = "Battlegrid Type 1 - Default Blue";
  battleEnhancerOffer = Model::BattleEnhancerType::Rapid_Rainbow;
  offerCount = 5;
}

std::unique_ptr<SwitcherCollection> LoadAsset(const std::string& path, SwitcherCollection*) {
  return LoadJsonAsset<SwitcherCollection>(path);
}
std::unique_ptr<BattleGridCollection> LoadAsset(const std::string& path, BattleGridCollection*) {
  return LoadJsonAsset<BattleGridCollection>(path);
}
std::unique_ptr<BubblesCollection> LoadAsset(const std::string& path, BubblesCollection*) {
  return LoadJsonAsset<BubblesCollection>(path);
}

// ---- Switchers

SwitcherCollection& SwitcherCollection::instance() { return Catalogue<SwitcherCollection>("SwitcherCollection"); }

Picture* SwitcherCollection::GetSwitcherSpriteByID(int id, int charATKLv) const {
  return GetSwitcherSpriteByData(*GetSwitcherByID(id), charATKLv);
}
Picture* SwitcherCollection::GetSwitcherSpriteByData(const SwitcherData& data, int charATKLv) {
  std::string level = data.id == 0 ? " Lv" + std::to_string(std::clamp(charATKLv, 1, 4)) : "";
  return Picture::Find("Switcher/" + NameOf(data.type) + "/" + data.image + level);
}

// ---- Boards

BattleGridCollection& BattleGridCollection::instance() {
  return Catalogue<BattleGridCollection>("BattleGridCollection");
}

Picture* BattleGridCollection::GetBattleGridSpriteByID(int id) const {
  return GetBattleGridSpriteByData(*GetBattleGridByID(id));
}
Picture* BattleGridCollection::GetBattleGridSpriteByData(const BGData& data) {
  return Picture::Find("BattleGrid/" + NameOf(data.type) + "/" + data.image);
}
Picture* BattleGridCollection::GetBattleGridTileSpriteByID(int id) const {
  return GetBattleGridTileSpriteByData(*GetBattleGridByID(id));
}
Picture* BattleGridCollection::GetBattleGridTileSpriteByData(const BGData& data) {
  return Picture::Find("BattleGrid/Thumbnails/" + data.image + " CROPPED");
}

// ---- Sets of bubbles

BubblesCollection& BubblesCollection::instance() { return Catalogue<BubblesCollection>("BubblesCollection"); }

std::vector<BubblesData> BubblesCollection::GetBubblsByTier(CustomizationTier tier) const {
  std::vector<BubblesData> some = list;
  std::erase_if(some, [=](auto& set) { return set.tier != tier; });
  return some;
}

std::optional<BubblesData> BubblesCollection::getBubblesByFamily(BubbleFamily family,
                                                                 bool returnNullForInvalidIds) const {
  for (auto& set : list)
    if (set.family == family) return set;
  return returnNullForInvalidIds ? std::nullopt : std::optional(BubblesData());
}

Picture* BubblesCollection::GetBubbleSpriteByFamilyAndType(BubbleFamily family, Model::BubbleTypes type) const {
  return GetBubbleSpriteByData(*getBubblesByFamily(family), type);
}

Picture* BubblesCollection::GetBubbleSpriteByData(const BubblesData& data, Model::BubbleTypes type) {
  if (type > Model::BubbleTypes::Green) return Picture::Find("Bubbles/Special/Bubble Special - " + NameOf(type));
  std::string family = NameOf(data.family);
  std::replace(family.begin(), family.end(), '_', ' ');
  return Picture::Find("Bubbles/" + NameOf(data.tier) + "/Bubble Type " + std::to_string(int(data.tier)) + " - " +
                       family + " " + NameOf(type));
}
