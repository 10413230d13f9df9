#include "game/player_data/once.h"

#include <sstream>

#include "game/player_data/device_prefs_manager.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/game_save.h"
#include "game/player_data/user_data_dictionary.h"

static const DeviceValue<std::string> guestFlags{"guestKnows"};  // keys, each with a space on both sides

static bool HasGuestFlag(const std::string& key) {
  return std::string(guestFlags).find(" " + key + " ") != std::string::npos;
}

static void SetGuestFlag(const std::string& key, bool knows) {
  if (knows == HasGuestFlag(key)) return;
  const std::string entry = " " + key + " ";
  std::string known = guestFlags;
  if (knows) known += entry;
  else known.erase(known.find(entry), entry.size());
  guestFlags = known;
}

static bool IsKeptForGuest(const StoredFlag& flag) { return flag.keptForGuests && FirebaseAuth::UID().empty(); }

StoredFlag::operator bool() const {
  return UserDataDictionary::Gamesave().GetGameSaveFlags(key, IsKeptForGuest(*this) && HasGuestFlag(key));
}

const StoredFlag& StoredFlag::operator=(bool value) const {
  UserDataDictionary::Gamesave().SetGameSaveFlags(key, value);
  if (IsKeptForGuest(*this)) SetGuestFlag(key, value);
  return *this;
}

void Once::CopyGuestFlags() {
  std::istringstream keys(guestFlags);
  for (std::string key; keys >> key;) UserDataDictionary::Gamesave().SetGameSaveFlags(key, true);
}

void Once::ClearGuestFlags() { guestFlags = ""; }
