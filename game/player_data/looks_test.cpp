// Cosmetic items: their pictures, their bonuses in battle, and which ones can be selected.
#include "engine/core/testing.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/foundation/game_info.h"
#include "game/player_data/battle_bonus.h"
#include "game/player_data/cosmetics.h"
#include "game/player_data/items.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/user_data_dictionary.h"

using enum Model::BattleBonusType;

TEST(BattleBonus, BonusesOfAllOwnedItemsAddUp) {
  auto& items = UserDataDictionary::Items();
  EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(LONGER_STUN), 0);
  items.SetSwitcherUnlocked(3, true);
  items.SetSwitcherUnlocked(9, true);
  items.SetBattleGridUnlocked(18, true);
  items.SetBattleGridUnlocked(3, true);
  items.SetBubbleUnlocked(35, true);
  EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(LONGER_STUN), 300);
  EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(WIN_MORE_BP), 6);
  EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(ENHANCER_DISCOUNT), 32);
  EXPECT_EQ(BattleBonusConfig::GetTotlaBonusValue(LONGER_STUN), 2100);
  EXPECT_EQ(UserDataDictionary::ToNetworkUserInfo().buff.GetBuffValue(LONGER_STUN), 300);
  EXPECT_EQ(BattleBonusConfig::config().data.size(), 108u);
}

TEST(BattleBonus, OpponentsBonusDependsOnTheirItemsNotOnTheValuesTheySend) {
  NetworkUserInfo cheat{.switcherID = 9, .switchers = {3, 3, 9, 99}};
  cheat.buff.SetBuffValue(LONGER_STUN, 10'000);
  cheat.buff.SetBuffValue(WRONG_BUBBLE, 100);
  EXPECT_EQ(BattleBonusConfig::GetBuffBetweenDevices(cheat).GetBuffValue(LONGER_STUN), 0)
      << "must give no bonus before the server's table has arrived";
  BattleBonusConfig::InitConfigFromJson(ToJson(BattleBonusConfig::CreateDefault()));
  const Model::PlayerBuff buff = BattleBonusConfig::GetBuffBetweenDevices(cheat);
  EXPECT_EQ(buff.GetBuffValue(LONGER_STUN), 300);
  EXPECT_EQ(buff.GetBuffValue(WRONG_BUBBLE), 0);
}

TEST(BattleBonus, ServerTableReplacesAllBonusesUnlessItIsInvalid) {
  UserDataDictionary::Items().SetBattleGridUnlocked(18, true);
  ExpectError("Parse Customization functional bonus fail");
  for (const char* useless :
       {"", "{\"data\":[", "{\"data\":[{\"item\":\"grid\",\"id\":18,\"bonus\":\"WIN_MORE_BP\",\"value\":2}]}"}) {
    EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(WIN_MORE_BP), 2);
    BattleBonusConfig::InitConfigFromJson(useless);
  }
  // The last table grants nothing: it names the item type "grid" instead of "GRID".
  EXPECT_EQ(BattleBonusConfig::GetBonusValueForLocalPlayer(WIN_MORE_BP), 0);
  EXPECT_EQ(BattleBonusConfig::GetItemBonusType("GRID", 18), NA);
}

TEST(BattleBonus, BonusesAreFormattedWithSignAndUnit) {
  EXPECT_EQ(BattleBonusConfig::GetFormatValueString(LONGER_STUN, 300), "+0.3 s");
  EXPECT_EQ(BattleBonusConfig::GetFormatValueString(SHORTER_STUN, 600), "-0.6 s");
  EXPECT_EQ(BattleBonusConfig::GetFormatValueString(ENHANCER_DISCOUNT, 32), "-32%");
  EXPECT_EQ(BattleBonusConfig::GetFormatValueString(WIN_MORE_BP, 4), "+4%");
  EXPECT_EQ(BattleBonusConfig::GetTypeString(NA), "None");
  for (int type = 0; type <= int(AMPLIFIER_DISCOUNT); type++) {
    EXPECT_NE(BattleBonusConfig::GetTypeString(Model::BattleBonusType(type)), "None") << type;
    EXPECT_TRUE(BattleBonusCollection::Get().GetSpriteByType(Model::BattleBonusType(type))) << type;
  }
}

// A player's choice is saved as an index in one of these collections, so their order must not change. Each item needs
// its pictures.
TEST(Cosmetics, CosmeticIdsMatchTheirIndexAndHavePictures) {
  auto& grids = BattleGridCollection::instance();
  for (int id = 0; id < 39; id++) {
    EXPECT_EQ(grids.GetBattleGridByID(id, true)->id, id);
    EXPECT_TRUE(grids.GetBattleGridSpriteByID(id) && grids.GetBattleGridTileSpriteByID(id)) << id;
  }
  auto& switchers = SwitcherCollection::instance();
  for (int id = 0; id < 37; id++) {
    EXPECT_EQ(switchers.GetSwitcherByID(id, true)->id, id);
    EXPECT_TRUE(switchers.GetSwitcherSpriteByID(id, 1)) << id;
  }
  auto& bubbles = BubblesCollection::instance();
  for (int family = 0; family < int(BubbleFamily::NA); family++) {
    ASSERT_TRUE(bubbles.getBubblesByFamily(BubbleFamily(family), true)) << family;
    for (int type = 1; type < CountOf(Model::BubbleTypes()); type++)
      EXPECT_TRUE(bubbles.GetBubbleSpriteByFamilyAndType(BubbleFamily(family), Model::BubbleTypes(type)))
          << family << " " << type;
  }
}

TEST(Cosmetics, UnknownCosmeticIdsUseTheDefaultLook) {
  auto& switchers = SwitcherCollection::instance();
  EXPECT_FALSE(switchers.GetSwitcherByID(37, true));
  EXPECT_EQ(switchers.GetSwitcherSpriteByID(-1, 7), switchers.GetSwitcherSpriteByID(0, 4));
  EXPECT_NE(switchers.GetSwitcherSpriteByID(0, 0), switchers.GetSwitcherSpriteByID(0, 2));
  EXPECT_EQ(BattleGridCollection::instance().GetBattleGridByID(99)->price, 9999);
  EXPECT_EQ(BattleGridCollection().GetRandomBattleGridID(), 0);
}

TEST(Catalogues, NextMusicTrackSkipsTracksThePlayerDoesNotOwn) {
  using enum MusicIds;
  auto next = [](MusicIds id, int step) { return MusicIds(GameInfo::music().GetNextOwnedId(int(id), step)); };
  EXPECT_EQ(next(RESISTANCE_RATTLE, 1), MISCHIEVOUS_MOLLUSKS);  // skips a locked track
  EXPECT_EQ(next(MISCHIEVOUS_MOLLUSKS, 1), UNDERWATER_HAPPY_PLACE);
  EXPECT_EQ(next(UNDERWATER_HAPPY_PLACE, -1), MISCHIEVOUS_MOLLUSKS);
  EXPECT_EQ(next(MusicIds(0), 1), UNDERWATER_HAPPY_PLACE);
}
