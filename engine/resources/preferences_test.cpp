#include "engine/resources/preferences.h"

#include <gmock/gmock.h>

#include "engine/core/testing.h"
#include "engine/resources/files.h"

struct PreferencesTest : testing::Test {
  std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "preferences_test.json";
  PreferencesTest() { std::filesystem::remove(file); }
};

TEST_F(PreferencesTest, KeepsEachKindAndGivesTheFallbackForAnyOther) {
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

TEST_F(PreferencesTest, ADamagedFileIsPutAsideAndTheGameGoesOn) {
  WriteFile(file, "{\"shells\": 1");
  Preferences read(file);
  EXPECT_EQ(read.Integer("shells", 10), 10);
  EXPECT_EQ(ReadFile(file.string() + ".damaged"), "{\"shells\": 1");
  read.Set("shells", 2);
  EXPECT_TRUE(read.Save());
  EXPECT_EQ(Preferences(file).Integer("shells"), 2);
}
