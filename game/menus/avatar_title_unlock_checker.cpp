#include "game/menus/avatar_title_unlock_checker.h"

#include "game/menus/new_unlocks.h"
#include "game/player_data/user_data_dictionary.h"

void NewUnlocks::ResetNewUnlockData(CharacterNameID charID) {
  NewUnlocksThisCheck = std::make_shared<NewUnlocks>();
  CharacterUsedForUnlocks = charID;
}

static std::vector<CharacterNameID> UnlockedCharacters() {
  std::vector<CharacterNameID> all;
  for (auto& entry : CHARACTER_IDS)
    if (entry.id != CharacterNameID::UNKNOWN && !UserDataDictionary::Items().IsCharacterLocked(entry.id)) all.push_back(entry.id);
  return all;
}

void AvatarTitleUnlockChecker::SetDefaults_SpecificAvatars_Single(CharacterNameID cid) {
  for (auto key : {Avatars_Specific_Key::Specific_VSPose_A, Avatars_Specific_Key::Specific_Face_A})
    UserDataDictionary::Items().SetAvatarUnlocked(key, cid, true);
}

void AvatarTitleUnlockChecker::SetDefaults_SpecificTitles_Single(CharacterNameID cid) {
  for (auto key : {Titles_Specific_Key::Specific_Silver_A, Titles_Specific_Key::Specific_Silver_B})
    UserDataDictionary::Items().SetTitleUnlocked(key, cid, true);
}

void AvatarTitleUnlockChecker::SetDefaults_SpecificAvatars() {
  for (auto cid : UnlockedCharacters()) SetDefaults_SpecificAvatars_Single(cid);
}

void AvatarTitleUnlockChecker::SetDefaults_SpecificTitles() {
  for (auto cid : UnlockedCharacters()) SetDefaults_SpecificTitles_Single(cid);
}

void AvatarTitleUnlockChecker::SetDefaults_CommonAvatars() {
  using enum Avatars_Common_Key;
  for (auto key : {Common_SquareTexture_VorlankLogo, Common_SquareTexture_Ufa, Common_TakoHomeBase_A, Common_IkaHomeBase_A,
                   Common_Tentacles_Small, Common_Bubbles_Small})
    UserDataDictionary::Items().SetAvatarUnlocked(key, true);
}

void AvatarTitleUnlockChecker::SetDefaults_CommonTitles() {
  using enum Titles_Common_Key;
  for (auto key : {Common_Adventure_1, Common_Adventure_2, Common_Adventure_3, Common_Adventure_4, Common_PVP_Local_1,
                   Common_PVP_Local_2, Common_PVP_LAN_1, Common_PVP_LAN_2, Common_PVP_Network_1, Common_PVP_Network_2})
    UserDataDictionary::Items().SetTitleUnlocked(key, true);
}

void AvatarTitleUnlockChecker::SetDefaultUnlocks() {
  SetDefaults_SpecificAvatars();
  SetDefaults_CommonAvatars();
  SetDefaults_SpecificTitles();
  SetDefaults_CommonTitles();
}

void AvatarTitleUnlockChecker::UnlockCharacterDefaults(CharacterNameID charID) {
  NewUnlocks::ResetNewUnlockData(charID);
  SetDefaults_SpecificAvatars_Single(charID);
  SetDefaults_SpecificTitles_Single(charID);
  if (charID == CharacterNameID::SPECIAL_MERMAID_ORVELLE)
    UserDataDictionary::Items().SetAvatarUnlocked(Avatars_Common_Key::Common_MermaidHomeBase_A, true);
}
