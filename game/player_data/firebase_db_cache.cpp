#include "game/player_data/firebase_db_cache.h"

#include <nlohmann/json.hpp>

#include "engine/app/notices.h"
#include "engine/core/clock.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "game/foundation/kept_service.h"
#include "game/player_data/dictionalizer.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"

using DataStructs::PlainValue;

namespace {

// Real time, since a game that is paused may be closed too.
constexpr double calm = 0.5;        // seconds after the last change
constexpr double longestDelay = 1;  // after the first one, however many follow
constexpr double never = std::numeric_limits<double>::infinity();

using Changes = std::map<std::string, PlainValue>;  // by path below the player's record

struct CacheState {
  Changes cache;
  std::string account;  // whose changes these are
  bool enableSave = true, enableCache = true;
  int pauses = 0;
  double due = never, atLatest = 0;
  bool sending = false;
  std::vector<FirebaseDB_Cache::OnResult> waiting;  // for the update after the one that is on its way
};
Global<CacheState> changes;
Global<Ref<FirebaseDB_Cache>> inst;

// What was changed while nobody, or somebody else, was signed in belongs to nobody who signs in later.
void DropForeign() {
  std::string account = FirebaseAuth::UID();
  if (changes->account != account) changes->cache.clear();
  changes->account = account;
}

void Forget(const Changes& sent) {
  for (auto& [path, value] : sent)  // what changed meanwhile stays for the next time
    if (auto now = changes->cache.find(path); now != changes->cache.end() && now->second == value)
      changes->cache.erase(now);
}

// A value that the server will never take must not hold up the others: it is found by halves, and given up.
void Send(const Changes& sent, const std::string& account, const FirebaseDB_Cache::OnResult& onResult) {
  if (account != FirebaseAuth::UID()) return onResult(false, "Somebody else has signed in.");
  nlohmann::json values = nlohmann::json::object();
  for (auto& [path, value] : sent) values[path] = DataStructs::Dictionalizer::ToTree(value);
  FirebaseDB_Main::SaveDictionary(FirebaseDB_Main::rootDirectory + account + "/", values,
                                  [=](bool success, const CloudError& error) {
                                    if (changes->account != account) return onResult(success, error);
                                    if (success || !error.forGood) {
                                      if (success) Forget(sent);
                                      return onResult(success, error);
                                    }
                                    if (sent.size() == 1) {
                                      LogError("The cloud does not take " + sent.begin()->first + ": " + error);
                                      Forget(sent);
                                      return onResult(true, "");
                                    }
                                    auto middle = std::next(sent.begin(), long(sent.size() / 2));
                                    Send({sent.begin(), middle}, account,
                                         [=, rest = Changes(middle, sent.end())](bool done, const CloudError& why) {
                                           if (done) Send(rest, account, onResult);
                                           else onResult(false, why);
                                         });
                                  });
}

}  // namespace

FirebaseDB_Cache::Pause::Pause() { changes->pauses++; }
FirebaseDB_Cache::Pause::~Pause() { changes->pauses--; }
bool FirebaseDB_Cache::Pause::On() { return changes->pauses > 0; }

FirebaseDB_Cache* FirebaseDB_Cache::saveExecutor() { return KeptService(inst, "FirebaseDB_CacheSaver"); }

void FirebaseDB_Cache::OnCreate() {
  for (auto notice : {&appNotices->paused, &appNotices->focusLost, &appNotices->quitting}) notice->Add(this, SaveNow);
}

const std::map<std::string, PlainValue>& FirebaseDB_Cache::Pending() { return changes->cache; }

void FirebaseDB_Cache::AddToCache(const std::string& path, const PlainValue& data) {
  if (path.empty() || !changes->enableCache || Pause::On()) return;
  DropForeign();
  changes->cache.insert_or_assign(path, data);
  if (changes->enableSave) Save();
}

void FirebaseDB_Cache::Save() {
  if (!changes->enableSave) return;
  saveExecutor();  // counts the time
  if (changes->due == never) changes->atLatest = now.real + longestDelay;
  changes->due = std::min(now.real + calm, changes->atLatest);
}

void FirebaseDB_Cache::OnFrame() {
  if (now.real >= changes->due) SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCacheInternal() {
  changes->due = never;
  if (!changes->cache.empty()) SaveCache();
}

void FirebaseDB_Cache::SaveNow() {
  if (!changes->enableSave) return;
  changes->sending = false;
  SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCache(OnResult onResult) {
  changes->waiting.push_back(std::move(onResult));
  if (!changes->sending) SendPending();
}

void FirebaseDB_Cache::SendPending() {
  DropForeign();
  changes->sending = true;
  Send(changes->cache, changes->account,
       [asked = std::exchange(changes->waiting, {})](bool success, const CloudError& error) {
         changes->sending = false;
         for (auto& onResult : asked)
           if (onResult) onResult(success, error);
         if (!changes->sending && !changes->waiting.empty()) SendPending();
       });
}

void FirebaseDB_Cache::CleanCache() { changes->cache.clear(); }

void FirebaseDB_Cache::EnableSaveCache(bool enable) {
  changes->enableSave = enable;
  if (!enable) changes->due = never;
}

void FirebaseDB_Cache::EnableCache(bool enable) { changes->enableCache = enable; }

SCENE_NAMES(FirebaseDB_Cache)
