// An online match stays sound whatever the opponent's game says, and costs nobody what they don't owe.
#include <gtest/gtest.h>

#include "game/economy/vip.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/items.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"
#include "tests/play/lobby.h"

TEST(PlaySafeMatch, AMembershipEndsAfterTheBattle) {
  Game game({"--scene", "QuickPlay"});
  EnterLobby(game, "Coral");
  game.Do([] {
    UserDataDictionary::Items().PurchaseVip(2, 1);
    VIP::SetShouldShowVIPExpiredNotice(true);
    VIP::NoticeVIPExpire();
    UserDataDictionary::Settings().SelectedBattleGrid = 1;  // lent
  });
  game.patience = 90;
  game.Press("Find");
  WaitForPhase(game, Flow::State_Game);  // with a computer, since nobody else comes
  game.Do([] { NFServerTime::SetFromServerTimeString("01.03.2090 - 10:00:00"); });
  game.Wait(3);
  EXPECT_FALSE(game.Sees("Dialog(Clone)"));
  auto grid = [] { return int(UserDataDictionary::Settings().SelectedBattleGrid); };
  EXPECT_EQ(game.Ask(grid), 1);
  game.Open("Menu_Title_Screen");
  game.Wait(3);
  EXPECT_EQ(game.Ask(grid), 0);
}
