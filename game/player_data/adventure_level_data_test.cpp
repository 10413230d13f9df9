#include "game/player_data/adventure_level_data.h"

#include "engine/core/testing.h"
#include "game/foundation/battle_scene.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/character_data.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

using Levels = AdventureLevelDataCollection;
using enum CharacterNameID;

TEST(AdventureLevels, EveryLevelHasOpponentsOfBothClansAndAllModes) {
  for (int id = 1; id <= 12; id++) {
    auto level = Levels::Get(id);
    ASSERT_TRUE(level);
    for (auto clan : {CharacterClan::IKA, CharacterClan::TAKO}) {
      auto settings = level->GetSettingByAIClan(clan);
      ASSERT_TRUE(settings);
      EXPECT_EQ(settings->AICharacter,
                CharacterHelper::GetStageCPUCharacterId(id - 1, clan));  // the opponent that the battle uses
      EXPECT_TRUE(settings->normal() && settings->extreme());
      EXPECT_TRUE(!level->enablePuzzleMode || settings->puzzle());
      for (auto& mode : settings->modeSettings)
        for (auto& reward : {mode.reward, mode.watchAdsRewards, settings->fullyInkedRewards})
          EXPECT_TRUE(reward.item == eInkUnlockable::None || Levels::GetRewardItemSprite(reward.item)) << id;
    }
  }
}

TEST(AdventureLevels, OpponentsComeFromTheOtherClan) {
  struct {
    CharacterNameID player;
    int level;
    CharacterClan meets;
  } cases[] = {
      {IKA_BOXER, 1, CharacterClan::TAKO},
      {TAKO_COP, 2, CharacterClan::IKA},
      {IRON_SHARK, 2, CharacterClan::IKA},
      {SPECIAL_MERMAID_ORVELLE, 1, CharacterClan::IKA},
      {SPECIAL_MERMAID_ORVELLE, 12, CharacterClan::TAKO},
  };
  for (auto& one : cases)
    EXPECT_EQ(Levels::Get(one.level)->GetSettingByPlayerCharacter(one.player)->AIClan(), one.meets)
        << NameOf(one.player) << one.level;
}

TEST(AdventureLevels, StarsNeedAScoreAboveTheirThreshold) {
  Character_GlobalInfo::SetMainPlayer(IKA_BOXER);
  Character_GlobalInfo::SetStage_CurrentLevel(12);
  // In this mode, stars are given as in the normal battle.
  Character_GlobalInfo::gameMode = GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION;
  EXPECT_EQ(Levels::GetCurrentStarsByScore(0), 0);
  EXPECT_EQ(Levels::GetCurrentStarsByScore(19499), 1);
  EXPECT_EQ(Levels::GetCurrentStarsByScore(19500), 2);
  EXPECT_EQ(Levels::GetCurrentStarsByScore(35500), 3);
  ChooseClassicBattle(true);
  EXPECT_EQ(Levels::GetCurrentStarsByScore(25000), 3) << "stars need fewer points in the classic battle";
  ChooseClassicBattle(false);
  ExpectError("Cannot find mode setting by GameMode ADVENTURE_PUZZLE in level TAKO");
  Character_GlobalInfo::gameMode = GameMode::ADVENTURE_PUZZLE;
  EXPECT_EQ(Levels::GetCurrentStarsByScore(1), 3);
}

TEST(AdventureLevels, RewardsAreAddedToThePlayersItems) {
  auto& items = UserDataDictionary::Items();
  RewardData{.item = eInkUnlockable::Shell, .quantity = 5}.AssignRewards();
  RewardData{.item = eInkUnlockable::BallEraser, .quantity = 2}.AssignRewards();
  RewardData{.item = eInkUnlockable::Character, .character = IKA_BUTCHER}.AssignRewards();
  EXPECT_EQ(items.Shells, 85);
  EXPECT_EQ(items.ColorEraserBall, 2);
  EXPECT_FALSE(items.IsCharacterLocked(IKA_BUTCHER));
}
