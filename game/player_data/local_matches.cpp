#include "game/player_data/local_matches.h"

#include <climits>

#include "game/foundation/files/device_secret.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_cache.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"
#include "services/cloud/cloud_database.h"

static std::string PendingMatchesKey() { return PerServerKey("localMatches/" + FirebaseAuth::UID()); }
static int PendingMatches() { return std::atoi(EncryptedPreference(PendingMatchesKey()).c_str()); }

static void AddLocalMatches(int more) {
  auto& matches = UserDataDictionary::Stats().LocalPvPMatches;
  matches = int(std::min<int64_t>(int64_t(*matches) + more, INT_MAX));
}

void CountLocalMatch() {
  AddLocalMatches(1);
  if (!FirebaseAuth::UID().empty() && !FirebaseDB_Cache::IsRecordLoaded())
    SetEncryptedPreference(PendingMatchesKey(), std::to_string(PendingMatches() + 1));
}

void CountPendingLocalMatches() {
  const int waiting = PendingMatches();
  if (waiting <= 0) return;
  AddLocalMatches(waiting);
  FirebaseDB_Cache::SaveNow();  // saves the new total on this device, before the pending matches are deleted
  SetEncryptedPreference(PendingMatchesKey(), "");
}
