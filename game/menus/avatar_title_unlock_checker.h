// Which profile pictures and titles a player has earned.
#pragma once
#include "game/characters/character_name_id.h"

class AvatarTitleUnlockChecker {
public:
  static void SetDefaultUnlocks();  // what every new player has
  static void UnlockCharacterDefaults(CharacterNameID charID);

private:
  static void SetDefaults_SpecificAvatars();
  static void SetDefaults_CommonAvatars();
  static void SetDefaults_SpecificTitles();
  static void SetDefaults_CommonTitles();
  static void SetDefaults_SpecificAvatars_Single(CharacterNameID cid);
  static void SetDefaults_SpecificTitles_Single(CharacterNameID cid);
};
