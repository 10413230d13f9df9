// Nothing a player has is lost, and nothing is paid for in vain, whatever fails on the way.
#include <gtest/gtest.h>

#include "game/economy/public_wager_data.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/widgets/character_select_scroll_view.h"
#include "tests/play/game.h"

TEST(PlaySafePayment, OnlyWhatCanBePaidAndHadIsOffered) {
  Game game({"--scene", "Menu_Title_Screen"});
  game.Press("VIPBonusPanel(Clone)/Close");
  game.Press("Profile");
  game.Press("Tabs/Titles");
  game.Do([] { FindFirst<CharacterSelectScrollView>()->SetSelection(CharacterNameID::TAKO_CHEF); });  // locked
  game.Press("TAKO_CHEF_Specific_Gold_C");
  game.WaitToSee("AvatarTitleUnlockDialog(Clone)/First");
  game.Wait(0.5f);
  game.TakePicture("build/pictures/safe-locked-title.png");
  EXPECT_FALSE(game.Sees("BuyButton"));

  game.Do([] {
    UserDataDictionary::Items().Pearls = 99;
    PublicWagerData::selectedWagerLevel = 2;  // from the last match
  });
  game.Open("NetworkLobbyNew");
  game.WaitToSee("Stake");
  EXPECT_EQ(game.TextOf("Stake/Face/Prize").find("200"), std::string::npos);
  EXPECT_EQ(game.Ask([] {
    PublicWagerData::selectedWagerLevel = 2;
    PublicWagerData::RemoveWagerFromLocalUser();  // a rematch for a stake that isn't there any more
    return int(UserDataDictionary::Items().Pearls);
  }),
            99);
}
