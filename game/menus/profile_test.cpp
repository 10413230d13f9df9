// Profile pictures and titles: their list, their packed ids, what unlocks them.
#include <gmock/gmock.h>

#include "engine/core/testing.h"
#include "game/foundation/language_manager.h"
#include "game/menus/profile_unlockables.h"
#include "game/player_data/user_data_dictionary.h"

namespace {

TEST(Profile, PackedIdsNameOneEntryOrNone) {
  auto avatar = [](int id) {
    auto found = AvatarCollection::GetAvatarFromIntId(id);
    return found ? found->name : "none";
  };
  EXPECT_EQ(avatar(999999001), "Common_SquareTexture_VorlankLogo");
  EXPECT_EQ(avatar(1005), "IKA_BOXER_Specific_TiltedSquare_A");
  EXPECT_EQ(TitleCollection::GetTitleFromIntId(10010)->name, "IKA_SCIENTIST_Specific_Rare_B");
  for (int id : {999999000, 999999999, 1000000000, 0, -1, 43005, INT_MIN, INT_MAX}) EXPECT_EQ(avatar(id), "none") << id;
  for (auto& one : AvatarCollection::instance().items) EXPECT_EQ(AvatarCollection::GetAvatarFromIntId(one.GetIntId()), &one);
  for (auto& one : TitleCollection::instance().items) EXPECT_EQ(TitleCollection::GetTitleFromIntId(one.GetIntId()), &one);
}

TEST(Profile, EveryKeyHasAnEntryThatCanBeShown) {
  EXPECT_EQ(AvatarCollection::GetCommonAvatars().size(), 22u);
  EXPECT_EQ(TitleCollection::GetCommon().size(), 46u);
  EXPECT_EQ(AvatarCollection::GetAvatars(CharacterNameID::IRON_SHARK).size(), 10u);
  EXPECT_EQ(TitleCollection::GetSpecific(CharacterNameID::IRON_SHARK).size(), 12u);
  auto& plates = *Get<TitleBGCollection>("NetworkDataCollection/TitleBGCollection");
  auto expectTexts = [](const ProfileUnlockables_Base& one) {
    for (auto& key : {one.UnlockConditionDescription, one.secondaryUnlockConditionDescription})
      EXPECT_TRUE(key.empty() || LanguageManager::GetText(key) != key) << key;
  };
  for (auto& one : AvatarCollection::instance().items) {
    expectTexts(one);
    EXPECT_TRUE(!one.isCommon() || Picture::Exists("Avatars/" + one.name)) << one.name;
  }
  for (auto& one : TitleCollection::instance().items) {
    expectTexts(one);
    EXPECT_FALSE(one.Title.empty()) << one.name;
    EXPECT_TRUE(plates.GetSpriteByType(one.BGType)) << one.name;
  }
}

TEST(Profile, NothingOfALockedCharacterIsUnlocked) {
  auto& items = UserDataDictionary::Items();
  auto locked = CharacterNameID::IKA_BOXER;
  auto portrait = AvatarCollection::GetSpecificAvatarByKey(locked, Avatars_Specific_Key::Specific_EyeZoom_A);
  ASSERT_TRUE(items.IsCharacterLocked(locked));
  portrait->SetUnlocked(true);
  EXPECT_FALSE(portrait->IsUnlocked());
  items.SetCharacterUnlock(locked, true, false);
  EXPECT_TRUE(portrait->IsUnlocked());
  EXPECT_FALSE(AvatarCollection::GetSpecificAvatarByKey(locked, Avatars_Specific_Key::Specific_EyeZoom_B)->IsUnlocked());
  EXPECT_TRUE(TitleCollection::GetSpecificTitleByKey(locked, Titles_Specific_Key::Specific_Silver_A)->IsUnlocked());
}

}  // namespace
