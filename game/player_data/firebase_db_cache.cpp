#include "game/player_data/firebase_db_cache.h"

#include "engine/app/notices.h"
#include "engine/core/global.h"
#include "game/foundation/kept_service.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"

using DataStructs::PlainValue;

namespace {

struct CacheState {
  std::map<std::string, PlainValue> cache;
  std::string account;  // whose changes these are
  bool enableSave = true, enableCache = true;
  int pauses = 0;
};
Global<CacheState> changes;
Global<Ref<FirebaseDB_Cache>> inst;

// What was changed while nobody, or somebody else, was signed in belongs to nobody who signs in later.
void DropForeign() {
  std::string account = FirebaseAuth::UID();
  if (changes->account != account) changes->cache.clear();
  changes->account = account;
}

}  // namespace

FirebaseDB_Cache::Pause::Pause() { changes->pauses++; }
FirebaseDB_Cache::Pause::~Pause() { changes->pauses--; }
bool FirebaseDB_Cache::Pause::On() { return changes->pauses > 0; }

FirebaseDB_Cache* FirebaseDB_Cache::saveExecutor() { return KeptService(inst, "FirebaseDB_CacheSaver"); }

void FirebaseDB_Cache::OnCreate() {
  appNotices->paused.Add(this, &FirebaseDB_Cache::SaveNow);
  appNotices->focusLost.Add(this, &FirebaseDB_Cache::SaveNow);
  appNotices->quitting.Add(this, &FirebaseDB_Cache::SaveNow);
}

const std::map<std::string, PlainValue>& FirebaseDB_Cache::Pending() { return changes->cache; }

void FirebaseDB_Cache::AddToCache(const std::string& path, const PlainValue& data) {
  if (path.empty() || !changes->enableCache || Pause::On()) return;
  DropForeign();
  changes->cache.insert_or_assign(path, data);
  if (changes->enableSave) Save();
}

void FirebaseDB_Cache::Save() {
  auto saver = saveExecutor();
  saver->CancelAll();
  if (changes->enableSave) saver->Call(&FirebaseDB_Cache::SaveCacheInternal, 0.5f);
}

void FirebaseDB_Cache::SaveCacheInternal() {
  if (!changes->cache.empty()) SaveCache();
}

void FirebaseDB_Cache::SaveNow() {  // there may be no later
  if (!changes->enableSave) return;
  CancelAll();
  SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCache(OnResult onResult) {
  DropForeign();
  auto sent = changes->cache;
  FirebaseDB_Main::SaveDictionary(
      FirebaseDB_Main::rootDirectory + FirebaseAuth::UID() + "/", sent,
      [sent, account = changes->account, onResult](bool success, const std::string& error) {
        if (success && changes->account == account)
          for (auto& [path, value] : sent)  // what changed meanwhile stays for the next time
            if (auto now = changes->cache.find(path); now != changes->cache.end() && now->second == value) changes->cache.erase(now);
        if (onResult) onResult(success, error);
      });
}

void FirebaseDB_Cache::CleanCache() { changes->cache.clear(); }

void FirebaseDB_Cache::EnableSaveCache(bool enable) {
  changes->enableSave = enable;
  if (!enable) saveExecutor()->CancelAll();
}

void FirebaseDB_Cache::EnableCache(bool enable) { changes->enableCache = enable; }

SCENE_NAMES(FirebaseDB_Cache)
