#include "engine/json/json_record.h"

#include <gtest/gtest.h>

namespace {

enum class Ink { Red, Blue };
SCENE_ENUM(Ink, Red, Blue)

struct Prize {
  std::string name;
  float weight = 0.1f;
  Ink ink = Ink::Blue;
};
SCENE_RECORD(Prize, name, weight, ink)

struct Chest {
  int count = 3;
  bool open = false;
  std::vector<Prize> prizes;
  std::map<int, std::string> notes;
};
SCENE_RECORD(Chest, count, open, prizes, notes)

}  // namespace

TEST(JsonRecord, RecordIsWrittenAsCompactJsonAndReadsBack) {
  Chest chest{5, true, {{"shell", 0.25f, Ink::Red}, {}}, {{7, "seven"}}};
  std::string text = ToJson(chest);
  EXPECT_EQ(text, R"({"count":5,"open":true,"prizes":[{"name":"shell","weight":0.25,"ink":0},)"
                  R"({"name":"","weight":0.1,"ink":1}],"notes":{"7":"seven"}})");
  EXPECT_EQ(ToJson(*FromJson<Chest>(text)), text);
}

TEST(JsonRecord, EnumCanBeReadByName) {
  EXPECT_EQ(FromJson<Prize>(R"({"ink":"Red"})")->ink, Ink::Red);
  EXPECT_THROW(FromJson<Prize>(R"({"ink":"Read"})"), std::runtime_error);
}

TEST(JsonRecord, MissingFieldsKeepDefaultsAndUnknownOnesAreSkipped) {
  auto chest = FromJson<Chest>(R"({"later":[1,2],"open":true,"prizes":null})");
  EXPECT_EQ(chest->count, 3);
  EXPECT_TRUE(chest->open);
  EXPECT_FALSE(FromJson<Chest>(""));
  EXPECT_FALSE(FromJson<Chest>("null"));
}

TEST(JsonRecord, InvalidValueIsReportedWithItsPath) {
  for (auto [text, message] :
       {std::pair{R"({"prizes":[{"weight":"heavy"}]})", "JSON.prizes[0].weight: expected a number, not \"heavy\""},
        {R"({"count":99999999999})",
         "JSON.count: expected a whole number from -2147483648 to 2147483647, not 99999999999"},
        {R"({"count":18446744073709551615})",
         "JSON.count: expected a whole number from -2147483648 to 2147483647, not 18446744073709551615"},
        {"[]", "JSON: expected an object, not []"}}) {
    try {
      FromJson<Chest>(text);
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
  EXPECT_THROW(FromJson<Chest>("{\"count\":"), std::exception);
  auto read = [](Reader& from) { ReadValue(from, *std::make_unique<Chest>()); };
  EXPECT_THROW(ParseJson(R"({"cuont":1})", read, true), std::runtime_error);
}
