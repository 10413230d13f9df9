#include <gmock/gmock.h>

#include <thread>

#include "engine/core/clock.h"
#include "engine/core/testing.h"
#include "engine/resources/files.h"
#include "engine/resources/preferences.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/composite_format.h"
#include "game/foundation/device_based_data.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"

using testing::ElementsAre;

TEST(Dispatcher, TasksDueInOneFrameRunInTheOrderPosted) {
  std::vector<std::string> ran;
  auto task = [&](std::string name) { return [&ran, name] { ran.push_back(name); }; };
  MainThreadDispatcher::Invoke(task("late"), 0.5f);
  MainThreadDispatcher::Invoke([] { throw std::runtime_error("broken task"); });
  ExpectError("broken task");
  MainThreadDispatcher::Invoke([&] { ran.push_back("a"), MainThreadDispatcher::Invoke(task("next frame")); });
  MainThreadDispatcher::Invoke(task("b"));
  EXPECT_TRUE(ran.empty());
  RunFrames(1);
  EXPECT_THAT(ran, ElementsAre("a", "b"));
  now.scale = 0;
  RunFrames(100);
  EXPECT_THAT(ran, ElementsAre("a", "b", "next frame"));
  now.scale = 1;
  RunFrames(30);
  EXPECT_EQ(ran.back(), "late");
}

TEST(Dispatcher, RepeatedTasksRunUntilStopped) {
  int runs = 0;
  bool once = false;
  MainThreadDispatcher::Invoke([&] { once = true, MainThreadDispatcher::StopRepeat("key"); }, 2.05f);
  MainThreadDispatcher::InvokeRepeat("key", [&] { runs++; }, 0, 1);
  MainThreadDispatcher::StopRepeat("");  // does nothing: "" is the key of all one-shot tasks
  RunFrames(10, 0.1f);
  EXPECT_LE(runs, 1);
  RunFrames(10, 0.1f);
  EXPECT_GE(runs, 10);
  const int before = runs;
  RunFrames(1, 0.1f);
  EXPECT_TRUE(once);
  EXPECT_EQ(runs, before) << "the repeated task was due in the same frame in which it was stopped";
  RunFrames(20, 0.1f);
  EXPECT_EQ(runs, before);
}

TEST(Dispatcher, TasksPostedByAnotherThreadAllRun) {
  int posted = 0;
  std::thread other([&] {
    for (int i = 0; i < 1000; i++) MainThreadDispatcher::Invoke([&] { posted++; });
  });
  RunFrames(20);
  other.join();
  RunFrames(1);
  EXPECT_EQ(posted, 1000);
}

TEST(Languages, TextsAreFoundByKeyAndMissingOnesShowTheKey) {
  EXPECT_EQ(LanguageManager::GetText("LK.Yes"), "Yes");
  EXPECT_EQ(LanguageManager::GetText("LK.AreYouSur"), "LK.AreYouSur");
  ExpectError("There is no text LK.AreYouSur in English; did you mean \"LK.AreYouSure\"?");
  LanguageManager::GetText("Lk.Shop.Pearl");
  ExpectError("There is no text Lk.Shop.Pearl in English");
  EXPECT_EQ(LanguageManager::GetText("  "), "");
  for (auto [count, words] : {std::pair{1, "1 Shell"}, {0, "0 Shells"}, {12, "12 Shells"}})
    EXPECT_EQ(LanguageManager::Counted("LK.Count.Shells", count), words);
  ASSERT_TRUE(LanguageManager::SetLanguage(SystemLanguage::Korean));
  EXPECT_EQ(LanguageManager::GetText("LK.Yes"), "예");
  EXPECT_EQ(LanguageManager::Counted("LK.Count.Shells", 1), "조가비 1개");
  EXPECT_EQ(LanguageManager::GetTextFormat("{0}<br>{{{1}}}", {"a", "b"}), "a\r\n{b}");
  ExpectError("Format text {1}");
  EXPECT_EQ(LanguageManager::GetTextFormat("{1}", {"only one"}), "{1}");
}

// If a language lacks a text, players see the text's key.
TEST(Languages, EveryKeyHasATextInEveryLanguage) {
  auto english = LanguageTextData::Load(SystemLanguage::English)->ToDictionary();
  for (auto info : LanguageInfo::GetAll()) {
    auto texts = info->textData()->ToDictionary();
    for (auto& [key, text] : english) EXPECT_TRUE(texts.contains(key)) << key << " in " << NameOf(info->language);
    EXPECT_EQ(texts.size(), english.size()) << "English lacks a key of " << NameOf(info->language);
  }
}

TEST(DeviceData, MusicIsEnabledUnlessTheDevicesSettingsDisableIt) {
  auto folder = std::filesystem::temp_directory_path() / ("device_data_" + std::to_string(getpid()));
  SetProfileFolder(folder);
  EXPECT_TRUE(DeviceBasedData::enableMusic);
  Preferences::Current().Set("enableMusic", 2);
  EXPECT_FALSE(DeviceBasedData::enableMusic);
  std::filesystem::remove_all(folder);
}

TEST(DeviceData, SavedLoginIsEncryptedAndReadableDespiteADamagedKeyFile) {
  auto folder = std::filesystem::temp_directory_path() / ("device_data_" + std::to_string(getpid()));
  SetProfileFolder(folder);
  EXPECT_THROW(DeviceBasedData::lastUser(), std::runtime_error);
  DeviceBasedData::SetLastUser(R"({"name":"coral","password":"reef"})");
  EXPECT_EQ(DeviceBasedData::lastUser(), R"({"name":"coral","password":"reef"})");
  EXPECT_EQ(Preferences::Current().Text("lastUser").find("coral"), std::string::npos);
  auto rights = std::filesystem::status(folder / "device.key").permissions();
  EXPECT_EQ(rights & (std::filesystem::perms::group_all | std::filesystem::perms::others_all),
            std::filesystem::perms::none);

  for (const char* file : {"device.key", "device.key.copy"}) std::filesystem::resize_file(folder / file, 32);
  EXPECT_NE(DeviceBasedData::lastUser(), "") << "must accept key files of older versions, which have no checksum";
  WriteFile(folder / "device.key", std::string(32, '\0'));
  EXPECT_NE(DeviceBasedData::lastUser(), "") << "must use the intact backup copy of the key";
  std::filesystem::remove_all(folder);
}

TEST(MatchSetUp, MatchSetupKeepsBothFightersAndClampsTheStage) {
  Character_GlobalInfo::SetMainPlayer(CharacterNameID::IKA_SECRET_AGENT);
  EXPECT_EQ(Character_GlobalInfo::GetLeftPlayer().jsonID, "Ika_11");
  EXPECT_FALSE(Character_GlobalInfo::charactersInitiated);
  Character_GlobalInfo::SetOpponentPlayer(CharacterNameID::IRON_SHARK);
  EXPECT_TRUE(Character_GlobalInfo::charactersInitiated);
  EXPECT_EQ(Character_GlobalInfo::GetRightPlayer().clan, CharacterClan::SHARK);
  Character_GlobalInfo::SetStage_CurrentLevel(13);
  EXPECT_EQ(Character_GlobalInfo::stage_CurrentLevel(), 12);
  EXPECT_EQ(Character_GlobalInfo::GetAdventurePearlRewardsCount_Ex(250), 6);
  EXPECT_EQ(Character_GlobalInfo::GetAdventurePearlRewardsCount_Normal(-300), 0);
}

TEST(CharacterNames, CharacterIdsConvertToNamesAndBack) {
  for (auto& entry : CHARACTER_IDS) {
    std::string json = CharNameIDConverter::CharNameIdToJSonId(entry.id);
    EXPECT_EQ(CharNameIDConverter::JSonIdToCharNameId(json), entry.number == 100 ? CharacterNameID::UNKNOWN : entry.id)
        << json;
  }
  EXPECT_EQ(CharNameIDConverter::ToString(CharacterNameID::IKA_SECRET_AGENT), "Ika_Secret_Agent");
  EXPECT_EQ(CharNameIDConverter::ToString_NameOnly(CharacterNameID::SPECIAL_UFA), "Special_Ufa");
  EXPECT_EQ(CharNameIDConverter::CharNameIdToJSonId(CharacterNameID::IRON_SHARK), "Iron_Shark");
  EXPECT_EQ(CharNameIDConverter::ToString(CharacterNameID(77)), "77");
  EXPECT_EQ(CharacterIdConverter::GetNameWithRace_0to27(26), "Ika_Tibba");
  EXPECT_EQ(CharacterIdConverter::GetRaceFromId_0to27(27), CharacterClan::TAKO);
  EXPECT_THROW(CharacterIdConverter::GetNameFromId_0to27(28), std::out_of_range);
}
