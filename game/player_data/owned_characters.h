// Which fighters the player has: all that most screens ask of what is owned.
#pragma once
#include "engine/core/hook.h"

enum class CharacterNameID;

bool OwnsCharacter(CharacterNameID id);      // for good; a membership only lends them
bool IsCharacterLocked(CharacterNameID id);  // neither owned nor lent
void SetCharacterUnlock(CharacterNameID id, bool unlocked, bool displayAvatarUnlockPopup);
inline Hook<void(CharacterNameID)> showNewUnlocks;  // who joins, then what that brings for the profile
