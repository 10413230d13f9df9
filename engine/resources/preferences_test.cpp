#include "engine/resources/preferences.h"

#include <gmock/gmock.h>

#include "engine/core/testing.h"
#include "engine/resources/files.h"

struct PreferencesTest : testing::Test {
  std::filesystem::path file = testFolder.path / "preferences_test.json";
  PreferencesTest() {
    for (const char* kind : {"", ".copy", ".damaged"}) std::filesystem::remove_all(file.string() + kind);
  }
};

TEST_F(PreferencesTest, SavedValuesReadBackWithTheirType) {
  {
    Preferences written(file);
    written.Set("shells", -10);
    written.Set("volume", 2.0f);
    written.Set("name", "Ika \"쿠\"\n");
    EXPECT_TRUE(written.Save());
    written.Set("name", "never saved");
  }
  Preferences read(file);
  EXPECT_EQ(read.Integer("shells", 3), -10);
  EXPECT_EQ(read.Decimal("volume"), 2.0f);
  EXPECT_EQ(read.Text("name"), "Ika \"쿠\"\n");
  EXPECT_EQ(read.Integer("volume", 3), 3);
  EXPECT_EQ(read.Text("missing", "none"), "none");
}

TEST_F(PreferencesTest, DamagedFileIsRenamedAndDefaultsAreUsed) {
  WriteFile(file, "{\"shells\": 1");
  Preferences read(file);
  EXPECT_EQ(read.Integer("shells", 10), 10);
  EXPECT_EQ(ReadFile(file.string() + ".damaged"), "{\"shells\": 1");
  read.Set("shells", 2);
  EXPECT_TRUE(read.Save());
  EXPECT_EQ(Preferences(file).Integer("shells"), 2);
}

TEST_F(PreferencesTest, BackupReplacesADamagedOrMissingFile) {
  auto write = [this](const std::string& text) { return [=, this] { WriteFile(file, text); }; };
  const std::function<void()> troubles[] = {write(""), write("[1]"), write("{\"shells\": " + std::string(300000, '[')),
                                            [this] { std::filesystem::remove(file); },
                                            [this] { std::filesystem::create_directory(file); }};
  for (auto& trouble : troubles) {
    Preferences before(file);
    before.Set("shells", before.Integer("shells") + 1);
    ASSERT_TRUE(before.Save());
    std::filesystem::remove(file);
    trouble();
    EXPECT_EQ(Preferences(file).Integer("shells"), before.Integer("shells"));
    std::filesystem::remove_all(file);
  }
}

TEST_F(PreferencesTest, ValuesOfANewerVersionAreKeptWhenSaving) {
  WriteFile(file, R"({"list": [1, {"a": true}], "large": 12345678901, "shells": 1})");
  Preferences old(file);
  old.Set("shells", 2);
  ASSERT_TRUE(old.Save());
  auto text = *ReadFile(file);
  for (const char* part : {"\"a\": true", "12345678901", "\"shells\": 2"})
    EXPECT_NE(text.find(part), text.npos) << text;
}
