// Each achievement can be reached: this says how.
#include "game/player_data/achievement_info.h"

#include "engine/core/node.h"
#include "engine/core/testing.h"
#include "engine/resources/preferences.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"
#include "game/lan/network_manager_custom.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/avatar_title_unlock_checker.h"
#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/stats.h"
#include "game/player_data/stored_date.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/leader_board_manager.h"
#include "game/progression/match_achievements.h"

using DataStructs::GameLevel;
using enum AchievementIds;

namespace {

auto& Stats() { return UserDataDictionary::Stats(); }
auto& Items() { return UserDataDictionary::Items(); }
auto& Save() { return UserDataDictionary::Gamesave(); }

void ForPair(int pair, int stages, void (*deed)(GameLevel& level)) {
  for (auto clan : {"Ika_", "Tako_"})
    for (int stage = 0; stage < stages; stage++)
      deed(Save()
               .GetAdventureProgressByID(CharNameIDConverter::JSonIdToCharNameId(clan + std::to_string(pair)))
               .GetGameLevel(stage));
}
void Crack(GameLevel& level) { level.PuzzleMode().Stars = 3; }

void Own(const char* clan) {
  for (int number = 0; number < 13; number++)
    Items().SetCharacterUnlock(CharNameIDConverter::JSonIdToCharNameId(clan + std::to_string(number)), true, false);
}

void Meet(int players) {
  for (int i = 0; i < players; i++)
    AvatarTitleUnlockChecker::CheckUnlocks_PVP_NetworkRanked(CharacterNameID::IKA_ARTIST, CharacterNameID::TAKO_HERO,
                                                             "player" + std::to_string(i), Model::GameResult::NA, true);
}
void WinRanked(int matches) { Stats().GetCharacterPVPStats(CharacterNameID::IKA_ARTIST).Win = matches; }

void FinishAdventure(CharacterNameID character) {
  Character_GlobalInfo::SetStage_CurrentLevel(12);
  Character_GlobalInfo::gameMode = GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION;
  GrantMatchAchievements({.mode = Character_GlobalInfo::gameMode, .character = character, .won = true});
}
void EndBattle(MatchEnding ending) {
  ending.character = CharacterNameID::IKA_ARTIST;
  GrantMatchAchievements(ending);
}

void EndBattleInHouse(const MatchEnding& ending) {  // against another device
  NetworkManager_Custom::instance = Ref((new Node("House"))->Add<NetworkManager_Custom>());
  EndBattle(ending);
}

const std::pair<AchievementIds, void (*)()> deeds[] = {
    {NUNU_FOUND, [] { FinishAdventure(CharacterNameID::IKA_ARTIST); }},
    {OCTOPIA_SAVED, [] { FinishAdventure(CharacterNameID::TAKO_HERO); }},
    {POWER_TYPES_USED, [] { Stats().FiredStunner = Stats().FiredIron = Stats().FiredColorEraserBall = 1; }},
    {PEARL_GATHRER_5000, [] { Items().Pearls = 5000; }},
    {PEARL_FARMER_10000, [] { Items().Pearls = 10000; }},
    {PEARL_TYCOON_20000, [] { Items().Pearls = 20000; }},
    {OCTASTICT, [] { Stats().BubblesShot = 800; }},
    {LORD_OF_THE_TENTACLES, [] { ForPair(4, 12, [](GameLevel& level) { level.ExBattleMode().Stars = 3; }); }},
    {OCEAN_CRUISE_5, [] { Save().ConsecutiveDaysPlayed = 5; }},
    {MARINE_EXPEDITION_10, [] { Save().ConsecutiveDaysPlayed = 10; }},
    {LOST_AT_SEA_20, [] { Save().ConsecutiveDaysPlayed = 20; }},
    {UNINTERRUPTED_SQUIRTING, [] { Items().NoAds = true; }},
    {SPENDER_1, [] { Stats().ItemsBougth = 1; }},
    {BIG_SPENDER_10, [] { Stats().ItemsBougth = 10; }},
    {SCUBA_DIVER_25, [] { Stats().TotalAdventureGames = 25; }},
    {EXPERT_DIVER_50, [] { Stats().TotalAdventureGames = 50; }},
    {MASTER_DIVER_100, [] { Stats().TotalAdventureGames = 100; }},
    {YOU_CRACK_ME_UP, [] { Crack(Save().GetAdventureProgress(CharacterNameID::IKA_PUNK).GetGameLevel(10)); }},
    {YOU_REALLY_CRACK_ME_UP, [] { ForPair(12, 11, Crack); }},
    {YOU_SERIOUSLY_CRACK_ME_UP,
     [] {
       for (int pair = 0; pair < 13; pair++) ForPair(pair, 11, Crack);
     }},
    {MASTER_CEPHALOPOD, [] { ForPair(0, 12, [](GameLevel& level) { level.NormalMode().Stars = 3; }); }},
    {SWIMMING_ON_THE_EDGE, [] { EndBattle({.mode = GameMode::QUICK_PLAY, .won = true, .bubblesLeft = 1}); }},
    {PERFECTIONIST, [] { EndBattle({.mode = GameMode::QUICK_PLAY, .won = true, .bubblesLeft = 39}); }},
    {NOW_IT_IS_OVER, [] { ForPair(3, 12, [](GameLevel& level) { level.InkPercentage = 100; }); }},
    {IKA_COLLECTOR, [] { Own("Ika_"); }},
    {TAKO_COLLECTOR, [] { Own("Tako_"); }},
    {THEY_ARE_FINISHED,
     [] { EndBattle({.mode = GameMode::ADVENTURE_NORMAL, .won = true, .filledForCharacter = true}); }},
    {SPECIES_OBSERVER, [] { Save().UnlockAchievement(SPECIES_OBSERVER); }},  // as the gallery does
    {TENTACLE_CONFRONTATION, [] { Stats().LocalPvPMatches = 1; }},
    {TENTACLE_WARFARE, [] { Stats().LocalPvPMatches = 30; }},
    {TENTACLE_ARMAGEDDON, [] { Stats().LocalPvPMatches = 80; }},
    {BEACHCOMBER, [] { EndBattleInHouse({.mode = GameMode::PVP_LOCAL, .won = true}); }},
    {SHARK_BAIT, [] { EndBattleInHouse({.mode = GameMode::PVP_LOCAL, .lost = true}); }},
    {LARVA_WARRIOR, [] { WinRanked(10); }},
    {TENTACLE_WARRIOR, [] { WinRanked(20); }},
    {KRAKEN_WARRIOR, [] { WinRanked(50); }},
    {SEAFOOD_SAMPLER, [] { Meet(10); }},
    {SEAFOOD_PLATTER, [] { Meet(20); }},
    {SEAFOOD_BUFFET, [] { Meet(50); }},
};

LeaderBoardManager& Title() {
  auto node = new Node("Title");
  auto manager = node->Add<LeaderBoardManager>();
  RunFrames(1);
  return *manager;
}

}  // namespace

TEST(Achievements, EachCanBeReached) {
  for (auto& [id, deed] : deeds) {
    ResetAll();
    Title();
    EXPECT_FALSE(Save().IsAchievementUnlocked(id)) << NameOf(id);
    deed();
    Title();
    EXPECT_TRUE(Save().IsAchievementUnlocked(id)) << NameOf(id);
  }
  ResetAll();
  for (auto& [id, deed] : deeds) deed();
  Title();
  EXPECT_TRUE(Save().IsAchievementUnlocked(ULTIMATE_KRAKEN));
}

TEST(Achievements, FightersThatAMembershipLendsAreNoCollection) {
  NFServerTime::SetFromServerTimeString("01.03.2030 - 10:00:00");
  Items().PurchaseVip(2, 3);
  EXPECT_FALSE(Items().IsCharacterLocked(CharacterNameID::IKA_ARTIST));
  Title();
  EXPECT_FALSE(Save().IsAchievementUnlocked(IKA_COLLECTOR));
  Own("Ika_");
  Title();
  EXPECT_TRUE(Save().IsAchievementUnlocked(IKA_COLLECTOR));
}

TEST(Achievements, DaysInARowBringTheCop) {
  auto date = [](int day, int hour) {
    std::tm date{.tm_hour = hour, .tm_mday = day, .tm_mon = 4, .tm_year = 130, .tm_isdst = -1};
    return std::chrono::system_clock::from_time_t(std::mktime(&date));
  };
  auto start = [&](int day, int hour) {  // the game, on that day
    SetDeviceTime(date(day, hour));
    Title();
    return int(Save().ConsecutiveDaysPlayed);
  };
  Save().SignUpDate = WriteDate(date(1, 16));
  EXPECT_EQ(start(1, 16), 0);
  EXPECT_EQ(start(2, 15), 1);
  EXPECT_EQ(start(2, 20), 1) << "twice on one day";
  EXPECT_EQ(start(4, 16), 0) << "a day was left out";
  for (int day = 5; day < 9; day++) start(day, day % 2 ? 9 : 22);
  EXPECT_TRUE(Items().IsCharacterLocked(CharacterNameID::TAKO_COP));
  const int shells = Items().Shells;
  EXPECT_EQ(start(9, 8), 5);
  EXPECT_FALSE(Items().IsCharacterLocked(CharacterNameID::TAKO_COP));
  EXPECT_EQ(Items().Shells, shells + AchievementInfo::Get(OCEAN_CRUISE_5).reward.quantity);
}
