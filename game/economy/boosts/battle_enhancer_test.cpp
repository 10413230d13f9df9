#include "engine/core/testing.h"
#include "game/economy/boosts/battle_enhancer_collection.h"
#include "game/economy/boosts/discount.h"
#include "game/economy/boosts/event_tournament.h"

using Model::BattleEnhancerState;
using Model::BattleEnhancerType;

TEST(BattleEnhancers, EnhancerTypeLevelAndCountArePackedIntoOneInteger) {
  const auto stun = BattleEnhancerItem::FromInt(3'020'007);
  EXPECT_EQ(stun.enhancerType, BattleEnhancerType::Stun_Enhancer);
  EXPECT_EQ(stun.level, 2);
  EXPECT_EQ(stun.count, 7);
  EXPECT_EQ(stun.ToInt(), 3'020'007);
  EXPECT_FALSE(BattleEnhancerItem::FromInt(0).isValid());
  EXPECT_FALSE(BattleEnhancerItem::IsValid(BattleEnhancerType::Stun_Enhancer, 7));
  EXPECT_FLOAT_EQ((BattleEnhancerItem{BattleEnhancerType::Rapid_Rainbow, 4}.ActiveSeconds()), 36);
}

TEST(BattleEnhancers, EnhancerStockIsClampedBetweenZeroAndTheMaximum) {
  auto list = BattleEnhancerList::FromIntArray({3'020'005, 0});
  list.AddToCount(BattleEnhancerType::Rapid_Rainbow, 1, -5);
  list.SetCount(BattleEnhancerType::Stun_Enhancer, 2, 20000);
  EXPECT_EQ(list.GetCount(BattleEnhancerType::Rapid_Rainbow, 1, 99), 0);
  EXPECT_EQ(list.ToIntArray(), (std::vector{3'029'999, 2'010'000}));
}

TEST(BattleEnhancers, EveryEnhancerHasPicturesTextsAndPrices) {
  for (int type = 1; type <= Model::BattleEnhancerKinds; type++) {
    const auto kind = BattleEnhancerType{type};
    EXPECT_TRUE(BattleEnhancerCollection::GetIcon(kind, false));
    EXPECT_TRUE(BattleEnhancerCollection::GetIcon(kind, true));
    EXPECT_TRUE(BattleEnhancerCollection::GetChatBubbleBG(kind));
    EXPECT_NE(BattleEnhancerCollection::GetName(kind), "Lk.BattleEnhancer." + std::to_string(type));
    EXPECT_EQ(BattleEnhancerCollection::GetAllPriceDataByType(kind).size(), 12u);
  }
  for (auto state : {BattleEnhancerState::Ready, BattleEnhancerState::Activated, BattleEnhancerState::Expired})
    EXPECT_TRUE(BattleEnhancerCollection::GetButtonBG(state));
  EXPECT_TRUE(BattleEnhancerCollection::GetSFX(BattleEnhancerState::Activated));

  const auto unknownPack = BattleEnhancerCollection::GetPriceData(BattleEnhancerType::Rapid_Rainbow, 3, 7);
  EXPECT_EQ(unknownPack.price, 99999);
  EXPECT_EQ(unknownPack.count, 1);
}

TEST(BattleEnhancers, DiscountedPriceIsRoundedToTheNearestInteger) {
  for (auto [price, percent, paid] :
       {std::tuple{500, 8, 460}, {500, 0, 500}, {5, 50, 2}, {7, 50, 4}, {90, 100, 0}, {90, 130, 0}})
    EXPECT_EQ(Discount{percent}.Of(price), paid);
}

TEST(EventTournament, TournamentStartsWithEightOfEachEnhancerAndTheStockOnlyDecreases) {
  using enum Model::BattleEnhancerType;
  EXPECT_EQ(EventTournament::GetTournamentEnhancerCount(Rapid_Rainbow, 2), 8);
  EventTournament::SetTournamentEnhancerCount(Rapid_Rainbow, 2, 9);
  EXPECT_EQ(EventTournament::GetTournamentEnhancerCount(Rapid_Rainbow, 2), 8);
  EventTournament::SetTournamentEnhancerCount(Rapid_Rainbow, 2, 5);
  EXPECT_EQ(EventTournament::GetTournamentEnhancerCount(Rapid_Rainbow, 2), 5);
  EXPECT_EQ(EventTournament::GetTournamentEnhancerCount(Rapid_Rainbow, 3), 8);
}
