// The advantages that owned boards, switchers and bubble sets grant in battle and in the shop. What is owned counts,
// equipped or not. The operators can replace the table.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/global.h"
#include "engine/graphics/picture.h"
#include "game/battle_model/model/looks_bonus.h"

struct NetworkUserInfo;

class BattleBonusConfig {
public:
  using BattleBonusType = Model::BattleBonusType;
  static constexpr const char *GRID_TYPE_KEY = BattleBonusData::GRID, *SWITCHER_TYPE_KEY = BattleBonusData::SWITCHER,
                              *BUBBLE_TYPE_KEY = BattleBonusData::BUBBLE, *REMOTE_CONFIG_KEY = "BattleBonusConfig";

  static const BattleBonusConfigData& config();
  static bool IsOfServer();  // two devices count by the same table: before it is here neither player has a bonus
  static BattleBonusConfigData CreateDefault();
  static void FetchBonus(std::function<void()> onDone);  // called whether or not there was an answer
  static void InitConfigFromJson(const std::string& json);

  static int GetBonusValueForLocalPlayer(BattleBonusType type);
  static Model::PlayerBuff GetLocalPlayerBuff();                                  // all of them
  static Model::PlayerBuff GetBuffBetweenDevices(const NetworkUserInfo& player);  // by the looks that they name
  static std::vector<int> GetOwnedItems(const std::string& item);                 // those that bring something
  static int GetBonusInForce(BattleBonusType type);     // the same, but 0 while matches are played without bonuses
  static int GetTotlaBonusValue(BattleBonusType type);  // the most there is to have
  static int GetItemBonusValue(const std::string& item, int id);
  static BattleBonusType GetItemBonusType(const std::string& item, int id);

  static std::string GetTypeString(BattleBonusType type);
  static std::string GetFormatValueString(BattleBonusType type, int value);  // "+4%", "-0.3 s"
};

struct BattleBonusSpriteData {
  Model::BattleBonusType type = Model::BattleBonusType::NA;
  std::string sprite;
};
SCENE_RECORD(BattleBonusSpriteData, type, sprite)

class BattleBonusCollection : public Asset {
public:
  std::vector<BattleBonusSpriteData> spriteList;
  static BattleBonusCollection& Get();
  Picture* GetSpriteByType(Model::BattleBonusType type) const;
};
SCENE_RECORD(BattleBonusCollection, spriteList)
std::unique_ptr<BattleBonusCollection> LoadAsset(const std::string& path, BattleBonusCollection*);
