// The catalogue of battle enhancers: pictures, sounds and the prices of packs, read from
// content/NetworkDataCollection/BattleEnhancerCollection.json. A missing entry is logged as an error and returned as
// null or empty.
#pragma once
#include "engine/audio/clip.h"
#include "engine/graphics/picture.h"
#include "game/economy/boosts/battle_enhancer_item.h"
#include "game/foundation/item_ids.h"

struct BattleEnhancerAssets {
  Model::BattleEnhancerType type = Model::BattleEnhancerType::NA;
  Ref<Picture> icon, opponentIcon;
  bool isDebuffType = false;  // its effect hinders the opponent
};
SCENE_RECORD(BattleEnhancerAssets, type, icon, opponentIcon, isDebuffType)

struct BattleEnhancerButtonBG {
  Model::BattleEnhancerState state = Model::BattleEnhancerState::Ready;
  Ref<Picture> buttonBG;
};
SCENE_RECORD(BattleEnhancerButtonBG, state, buttonBG)

struct BattleEnhancerChatBubbleBG {
  std::vector<Model::BattleEnhancerType> typeList;
  Ref<Picture> bubbleBG;
};
SCENE_RECORD(BattleEnhancerChatBubbleBG, typeList, bubbleBG)

struct BattleEnhancerSFX {
  Model::BattleEnhancerState state = Model::BattleEnhancerState::Ready;
  Ref<Clip> sfx;
};
SCENE_RECORD(BattleEnhancerSFX, state, sfx)

struct BattleEnhancerPriceData {
  Model::BattleEnhancerType enhancerType = Model::BattleEnhancerType::NA;
  int level = 0;
  int count = 1;  // number of enhancers in the pack
  Currency currency = Currency::PEARL;
  int price = 0;

  int GetPromoPrice() const;  // the price after the discount that the player's cosmetic items give
};
SCENE_RECORD(BattleEnhancerPriceData, enhancerType, level, count, currency, price)

class BattleEnhancerCollection : public Asset {
public:
  std::vector<BattleEnhancerAssets> items;
  Ref<Picture> blockIcon;  // drawn over parts of the battle that an enhancer blocks
  std::vector<BattleEnhancerButtonBG> buttonBGList;
  std::vector<BattleEnhancerChatBubbleBG> bubbleBGList;
  std::vector<BattleEnhancerSFX> sfxList;
  std::vector<BattleEnhancerPriceData> priceList;

  static BattleEnhancerCollection& instance();
  static const BattleEnhancerAssets* Get(Model::BattleEnhancerType type);
  static std::string GetName(Model::BattleEnhancerType type);
  static std::string GetDesc(Model::BattleEnhancerType type);
  static Picture* GetIcon(Model::BattleEnhancerType type, bool isOpponent);
  static Picture* GetBlockIcon() { return instance().blockIcon.Get(); }
  static Picture* GetButtonBG(Model::BattleEnhancerState state);
  static Picture* GetChatBubbleBG(Model::BattleEnhancerType type);
  static Clip* GetSFX(Model::BattleEnhancerState state);
  static bool GetIsDebuffType(Model::BattleEnhancerType type);

  // For an unknown pack, returns one enhancer at a prohibitive price, as nothing must be free by mistake.
  static BattleEnhancerPriceData GetPriceData(Model::BattleEnhancerType type, int level, int count);
  static std::vector<BattleEnhancerPriceData> GetAllPriceDataByType(Model::BattleEnhancerType type);
};
std::unique_ptr<BattleEnhancerCollection> LoadAsset(const std::string& path, BattleEnhancerCollection*);
