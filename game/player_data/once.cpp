#include "game/player_data/once.h"

#include "game/player_data/game_save.h"
#include "game/player_data/user_data_dictionary.h"

StoredFlag::operator bool() const { return UserDataDictionary::Gamesave().GetGameSaveFlags(key, false); }

const StoredFlag& StoredFlag::operator=(bool value) const {
  UserDataDictionary::Gamesave().SetGameSaveFlags(key, value);
  return *this;
}
