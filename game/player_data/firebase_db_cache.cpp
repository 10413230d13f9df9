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
#include "game/player_data/kept_changes.h"
#include "game/player_data/unsaved_notice.h"

using DataStructs::PlainValue;
using Json = nlohmann::json;

namespace {

// Real time, since a game that is paused may be closed too.
constexpr double calm = 0.5;        // seconds after the last change
constexpr double longestDelay = 1;  // after the first one, however many follow
constexpr double untilRetry = 5;    // after an update that failed
constexpr double untilKept = 3;     // a change that waits as long for the server is kept in the profile
constexpr double untilTold = 8;     // and then the player is told
constexpr double never = std::numeric_limits<double>::infinity();
constexpr const char* writerPath = "settings/savedBy";  // in the record: which run wrote it last

using Batches = std::map<std::string, Json, std::greater<>>;  // by root: the record before the leaderboards

struct CacheState {
  Batches cache;        // and there by path
  std::string account;  // whose changes these are
  std::string known;    // whose record was read, or has just been made
  std::string run, lastWriter;
  bool enableSave = true, enableCache = true;
  int pauses = 0;
  double due = never, atLatest = 0;
  double waitingSince = never, keepAt = never;  // the oldest change that the server has not taken
  bool told = false;
  bool sending = false;
  std::vector<FirebaseDB_Cache::OnResult> waiting;  // for the update after the one that is on its way
};
Global<CacheState> changes;
Global<Ref<FirebaseDB_Cache>> inst;

std::string RecordRoot() { return FirebaseDB_Main::rootDirectory + changes->account + "/"; }

const std::string& Run() {
  if (changes->run.empty()) changes->run = FirebaseAuth::GenerateRandomString(16);
  return changes->run;
}

void StartWaiting() {
  changes->waitingSince = std::min(changes->waitingSince, now.real);
  changes->keepAt = std::min(changes->keepAt, now.real + untilKept);
}

void StopWaiting() {
  changes->waitingSince = changes->keepAt = never;
  changes->told = false;
}

// What was changed while nobody, or somebody else, was signed in belongs to nobody who signs in later.
void DropForeign() {
  std::string account = FirebaseAuth::UID();
  if (changes->account == account) return;
  changes->cache.clear();
  changes->account = account;
  StopWaiting();
}

void Keep() {
  changes->keepAt = never;
  if (!FirebaseDB_Cache::AllSaved()) KeptChanges::Write(changes->account, {changes->cache, Run(), changes->lastWriter});
}

// `writer` wrote the record last. Whoever has played on elsewhere since has newer values there.
void TakeUpKept(const std::string& writer) {
  changes->lastWriter = writer;
  auto kept = KeptChanges::Read(changes->account);
  if (!kept) return;
  if (writer == kept->run || writer == kept->lastWriter) {
    for (auto& [root, values] : kept->changes.items()) {
      if (!changes->cache[root].is_null()) values.update(changes->cache[root]);  // this run's are newer
      changes->cache[root] = values;
    }
    StartWaiting();
  } else {
    LogWarning("The player has played on elsewhere: what this device had not saved is out of date");
    KeptChanges::Remove(changes->account);
  }
}

void Forget(const std::string& root, const Json& sent) {
  Json& cache = changes->cache[root];
  for (auto& [path, value] : sent.items())  // what changed meanwhile stays for the next time
    if (auto now = cache.find(path); now != cache.end() && *now == value) cache.erase(now);
}

// A value that the server will never take must not hold up the others: it is found by halves, and given up.
void Send(const std::string& root, const Json& sent, const std::string& account,
          const FirebaseDB_Cache::OnResult& onResult) {
  if (account != FirebaseAuth::UID()) return onResult(false, "Somebody else has signed in.");
  Json values = sent;
  if (root == RecordRoot() && !sent.empty()) values[writerPath] = Run();
  FirebaseDB_Main::SaveDictionary(root, values, [=](bool success, const CloudError& error) {
    if (changes->account != account) return onResult(success, error);
    if (success || !error.forGood) {
      if (success) Forget(root, sent);
      return onResult(success, error);
    }
    if (sent.size() == 1) {
      LogError("The cloud does not take " + sent.begin().key() + ": " + error);
      Forget(root, sent);
      return onResult(true, "");
    }
    auto middle = std::next(sent.begin(), long(sent.size() / 2));
    Send(root, Json(sent.begin(), middle), account,
         [=, rest = Json(middle, sent.end())](bool done, const CloudError& why) {
           if (done) Send(root, rest, account, onResult);
           else onResult(false, why);
         });
  });
}

void SendAll(Batches batches, const std::string& account, const FirebaseDB_Cache::OnResult& onResult) {
  auto first = batches.extract(batches.begin());
  Send(first.key(), first.mapped(), account, [=](bool success, const CloudError& error) {
    if (success && !batches.empty()) SendAll(batches, account, onResult);
    else onResult(success, error);
  });
}

void Answered(bool success) {
  if (success) {
    KeptChanges::Remove(changes->account);
    StopWaiting();
    if (!FirebaseDB_Cache::AllSaved()) StartWaiting();
  } else {
    Keep();
    changes->due = changes->atLatest = now.real + untilRetry;
  }
}

}  // namespace

FirebaseDB_Cache::Pause::Pause() { changes->pauses++; }
FirebaseDB_Cache::Pause::~Pause() { changes->pauses--; }
bool FirebaseDB_Cache::Pause::On() { return changes->pauses > 0; }

FirebaseDB_Cache* FirebaseDB_Cache::saveExecutor() { return KeptService(inst, "FirebaseDB_CacheSaver"); }

void FirebaseDB_Cache::OnCreate() {
  for (auto notice : {&appNotices->paused, &appNotices->focusLost, &appNotices->quitting}) notice->Add(this, SaveNow);
}

const Json& FirebaseDB_Cache::Pending() { return changes->cache[RecordRoot()]; }

bool FirebaseDB_Cache::AllSaved() {
  return std::ranges::all_of(changes->cache, [](auto& batch) { return batch.second.empty(); });
}

void FirebaseDB_Cache::SetRecordKnown(bool known) { changes->known = known ? FirebaseAuth::UID() : ""; }
bool FirebaseDB_Cache::RecordKnown() { return !FirebaseAuth::UID().empty() && changes->known == FirebaseAuth::UID(); }

void FirebaseDB_Cache::AddToCache(const std::string& path, const PlainValue& data) {
  if (path.empty()) return;
  Json change;
  change[path] = DataStructs::Dictionalizer::ToTree(data);
  Add(FirebaseDB_Main::rootDirectory + FirebaseAuth::UID() + "/", change);
}

void FirebaseDB_Cache::Add(const std::string& root, const Json& values) {
  if (!changes->enableCache || Pause::On() || !RecordKnown()) return;
  DropForeign();
  changes->cache[root].update(values);
  StartWaiting();
  if (changes->enableSave) Save();
}

void FirebaseDB_Cache::Save() {
  if (!changes->enableSave) return;
  saveExecutor();  // counts the time
  if (changes->due == never) changes->atLatest = now.real + longestDelay;
  changes->due = std::min(now.real + calm, changes->atLatest);
}

void FirebaseDB_Cache::OnFrame() {
  if (now.real >= changes->keepAt) Keep();
  if (now.real >= changes->waitingSince + untilTold && !std::exchange(changes->told, true)) UnsavedNotice::Show();
  if (now.real >= changes->due) SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCacheInternal() {
  changes->due = never;
  if (!AllSaved()) SaveCache();
}

void FirebaseDB_Cache::SaveNow() {
  Keep();
  if (changes->enableSave) SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCache(OnResult onResult) {
  changes->waiting.push_back(std::move(onResult));
  if (!changes->sending) SendPending();
}

void FirebaseDB_Cache::SendPending() {
  DropForeign();
  saveExecutor();
  changes->sending = true;
  const bool any = !AllSaved();
  changes->cache[RecordRoot()];  // who asks is answered, also when there is nothing to send
  SendAll(changes->cache, changes->account,
          [asked = std::exchange(changes->waiting, {}), any, account = changes->account](bool success,
                                                                                         const CloudError& error) {
            changes->sending = false;
            if (any && account == changes->account) Answered(success);
            for (auto& onResult : asked)
              if (onResult) onResult(success, error);
            if (!changes->sending && !changes->waiting.empty()) SendPending();
          });
}

void FirebaseDB_Cache::SendKept(OnResult onResult) {
  FirebaseDB_Main::LoadField(writerPath,
                             [=, account = FirebaseAuth::UID()](const Json& writer, const std::string& error) {
                               if (!error.empty()) return onResult(false, error);
                               DropForeign();
                               TakeUpKept(writer.is_string() ? writer.get<std::string>() : "");
                               SaveCache(onResult);
                             });
}

void FirebaseDB_Cache::CleanCache() {
  changes->cache.clear();
  StopWaiting();
}

void FirebaseDB_Cache::EnableSaveCache(bool enable) {
  changes->enableSave = enable;
  if (!enable) changes->due = never;
}

void FirebaseDB_Cache::EnableCache(bool enable) { changes->enableCache = enable; }

SCENE_NAMES(FirebaseDB_Cache)
