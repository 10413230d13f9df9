// The shop: from what is missing to its shelf and back, and what pearls and shells bring there.
#include <gtest/gtest.h>

#include "engine/core/node.h"
#include "engine/ui/button.h"
#include "game/economy/battle_enhancer_item.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/items.h"
#include "game/player_data/settings.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"
#include "tests/play/game.h"

namespace {

constexpr auto pearls = [] { return int(UserDataDictionary::Items().Pearls); };
constexpr auto shells = [] { return int(UserDataDictionary::Items().Shells); };
constexpr auto bought = [] { return int(UserDataDictionary::Stats().ItemsBougth); };

}  // namespace

TEST(PlayShop, TheTillSellsPearlsForShellsAndSaysThatNoMoneyIsTaken) {
  Game game({"--scene", "Menu_Title_Screen"});
  game.Press("VIPBonusPanel(Clone)/Close");
  game.Press("Left/Shop");
  game.WaitForScene("Shop_Scene");
  game.Press("Awning/Treasure");
  game.Press("VL_CURRENCY_1500/Buy");
  game.WaitToSee("TillPanel(Clone)");
  EXPECT_NE(game.TextOf("TillPanel(Clone)/Note").find("Till.Note"), std::string::npos);
  game.Press("TillPanel(Clone)/Cancel");
  game.Wait(1);
  EXPECT_EQ(game.Ask(pearls), 1000);
  game.Press("VL_CURRENCY_1500/Buy");
  game.Press("TillPanel(Clone)/Buy");
  game.WaitFor([] { return UserDataDictionary::Items().Pearls == 2500; });
  EXPECT_EQ(game.Ask(shells), 50);
  EXPECT_EQ(game.Ask(bought), 1);

  game.Wait(1);
  game.Press("VL_CURRENCY_5000/Buy");  // 98 shells: too dear
  game.Press("Confirm");
  game.WaitToSee("ExpressPurchaseCurrencyCanvas(Clone)");
  game.Press("ExpressPurchaseCurrencyCanvas(Clone)/Close");
  game.Wait(1);
  game.Strike(Key::Escape);  // to the stall
  game.WaitToSee("Counter");
  game.Strike(Key::Escape);
  game.WaitForScene("Menu_Title_Screen");
}

TEST(PlayShop, AFighterABoostAndSpecialBubblesAreBoughtOnTheirShelves) {
  Game game({"--scene", "Shop_Scene"});
  game.Do([] { UserDataDictionary::Items().Pearls = 5000, UserDataDictionary::Items().Shells = 500; });
  game.Press("Awning/Fighters");
  game.Press("PearlBuy");  // the chef
  game.Press("Confirm");
  game.WaitToSee("Who/GotIt");
  EXPECT_EQ(game.Ask(pearls), 2500);
  game.Press("GuestSection");
  game.Wait(1);
  game.Do([] { FindNode("IRON_SHARK")->Get<Button>()->Click(); });  // below the others
  game.Press("StoreBuy");
  game.Press("TillPanel(Clone)/Buy");
  game.WaitFor([] { return !UserDataDictionary::Items().IsCharacterLocked(CharacterNameID::IRON_SHARK); });
  EXPECT_EQ(game.Ask(shells), 100);

  game.Press("Awning/Boosts");
  game.Press("Kind2");
  game.Press("Packs/More");
  game.Press("EnhancerPage/Level4/Buy");
  game.Press("Confirm");
  game.WaitFor([] {
    return UserDataDictionary::Items().GetEnhancerCount(Model::BattleEnhancerType::Rapid_Rainbow, 4) == 10;
  });
  game.Press("AmplifierSection");
  game.Press("Boosters/AmplifierCard(Clone)/Buy");
  game.Press("Confirm");
  game.WaitFor([] { return UserDataDictionary::Items().GetAmplifierList().Count() == 1; });

  game.Press("Awning/Specials");
  game.Press("CannonSection");
  game.Press("Pack1/Buy");
  game.Press("PurchaseAndEquipDialog(Clone)/Buy");
  game.WaitFor([] { return UserDataDictionary::Items().IronBall == 5; });
  EXPECT_EQ(game.Ask(bought), 5);
}

TEST(PlayShop, AMembershipIsBoughtRaisedAndEndsWhileOneLooks) {
  Game game({"--scene", "Scene_VIP"});
  game.Do([] {
    NFServerTime::SetFromServerTimeString("01.03.2030 - 10:00:00");
    UserDataDictionary::Items().Shells = 200;
  });
  auto card = [](int level) { return "Cards/Level" + std::to_string(level); };
  game.Press(card(2) + "/Buy");
  game.Press("TillPanel(Clone)/Buy");
  game.Press("VIPUnlockDialog(Clone)/Close");
  game.WaitToSee(card(2) + "/Owned");
  EXPECT_EQ(game.Ask(shells), 130);
  game.Press(card(3) + "/Buy");  // two days for nothing, and only the difference to pay
  game.Press("TillPanel(Clone)/Buy");
  game.Press("VIPUnlockDialog(Clone)/Close");
  game.WaitToSee(card(3) + "/Owned");
  EXPECT_EQ(game.Ask(shells), 95);
  game.Do([] { NFServerTime::SetFromServerTimeString("01.05.2030 - 10:00:00"); });
  game.Wait(0.1f);
  EXPECT_FALSE(game.Sees(card(3) + "/Owned"));
}
