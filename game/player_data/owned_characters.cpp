#include "game/player_data/owned_characters.h"

#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

bool OwnsCharacter(CharacterNameID id) { return UserDataDictionary::Items().OwnsCharacter(id); }
bool IsCharacterLocked(CharacterNameID id) { return UserDataDictionary::Items().IsCharacterLocked(id); }

void SetCharacterUnlock(CharacterNameID id, bool unlocked, bool displayAvatarUnlockPopup) {
  UserDataDictionary::Items().SetCharacterUnlock(id, unlocked, displayAvatarUnlockPopup);
}
