// What players hear when something new waits for their profile.
#include <gtest/gtest.h>

#include "game/foundation/character_global_info.h"
#include "game/menus/unlockable_collection.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "tests/play/game.h"

TEST(PlayUnlocks, EachNewPictureAndTitleIsShownUntilItIsClosed) {
  Game game;
  game.Open("QuickPlay");
  auto unlock = [] { UserDataDictionary::Items().SetCharacterUnlock(CharacterNameID::IKA_BOXER, true, true); };
  game.Do(unlock);
  game.Press("UnlockableRewardPanel(Clone)/Close");
  game.Wait(1);
  EXPECT_FALSE(game.Sees("UnlockAvatar_TitleCanvas(Clone)/Message")) << "nobody is signed in";

  game.Do([] {
    UserDataDictionary::Items().SetCharacterUnlock(CharacterNameID::IKA_BOXER, false, false);
    UserDataDictionary::Items().AvatarUnlocked.Reset(), UserDataDictionary::Items().TitleUnlocked.Reset();
    FirebaseAuth::UseAccount("coral"), FirebaseAuth::SetSuccessfullyLoggedIn(true);
    Character_GlobalInfo::gameMode = GameMode::PVP_NETWORKED;  // the last match; its results are long gone
  });
  game.Do(unlock);
  EXPECT_EQ(game.TextOf("UnlockableRewardPanel(Clone)/Name"), "Squid Boxer");
  game.Press("UnlockableRewardPanel(Clone)/Close");
  for (const char* words : {"Squid Boxer, title 02: it is yours!", "Squid Boxer, title 01: it is yours!",
                            "Squid Boxer, picture 03: it is yours!", "Squid Boxer, picture 01: it is yours!"}) {
    game.WaitToSee("UnlockAvatar_TitleCanvas(Clone)/Message");
    EXPECT_EQ(game.TextOf("UnlockAvatar_TitleCanvas(Clone)/Message"), words);
    game.Wait(0.5f);
    game.Strike(Key::Escape);
    game.Wait(0.5f);
  }
  EXPECT_FALSE(game.Sees("UnlockAvatar_TitleCanvas(Clone)/Message"));
  EXPECT_FALSE(game.Ask([] { return bool(UnlockableCollection::IsProcessing); }));
}
