#include "game/player_data/firebase_db_cache.h"

#include <chrono>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/app/notices.h"
#include "engine/core/clock.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "game/foundation/kept_service.h"
#include "game/player_data/dictionalizer.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"
#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/kept_changes.h"
#include "game/player_data/record_notice.h"
#include "game/player_data/settings.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"

using DataStructs::PlainValue;
using Json = nlohmann::json;
using namespace std::chrono_literals;

namespace {

// Real time, since a game that is paused may be closed too.
constexpr double calm = 0.5;        // seconds after the last change
constexpr double longestDelay = 1;  // after the first one, however many follow
constexpr double untilRetry = 5;    // after an update that failed
constexpr double untilKept = 3;     // a change that waits as long for the server is kept in the profile
constexpr double untilTold = 8;     // and then the player is told
constexpr double never = std::numeric_limits<double>::infinity();
constexpr auto farewell = 1s;                           // the longest that quitting waits for the server
constexpr const char* writerPath = "settings/savedBy";  // in the record: the marks of the last updates of each run
constexpr size_t longestMemory = 500;                   // bytes of that

using Batches = std::map<std::string, Json, std::greater<>>;  // by root: the record before the leaderboards

struct CacheState {
  Batches cache;        // and there by path
  std::string account;  // whose changes these are
  std::string known;    // whose record was read, or has just been made
  std::string run, lastWriter;
  int updates = 0;              // that have arrived
  Json taken = Json::object();  // by path: what the record has in the cloud, as far as this run knows
  Json sent = Json::object();   // by path: what the update carries whose answer is still to come
  Json paid = Json::object();   // by path of what was bought: the purse and the price
  Json receipt;                 // the same, of what is being bought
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

std::string Mark() {  // of the next update, until it has arrived: "RUN/5 "
  if (changes->run.empty()) changes->run = FirebaseAuth::GenerateRandomString(16);
  return changes->run + "/" + std::to_string(changes->updates) + " ";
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
  FirebaseDB_Cache::CleanCache();
  changes->account = account;
  changes->lastWriter.clear();
}

KeptChanges Unsaved() {
  const Json& record = changes->cache[RecordRoot()];
  Json before = Json::object();
  for (auto& [path, value] : record.items()) before[path] = changes->taken.value(path, Json());
  return {.changes = changes->cache,
          .before = before,
          .paid = changes->paid,
          .sent = changes->sent.empty() ? record : changes->sent,  // it is kept just before it is sent
          .mark = Mark(),
          .lastWriter = changes->lastWriter};
}

void TakeIn(const KeptChanges& kept) {
  for (auto& [root, values] : kept.changes.items()) changes->cache[root] = values;
  changes->paid = kept.paid;
  changes->taken.update(kept.before);
}

void KeepChanges() {
  changes->keepAt = never;
  if (!FirebaseDB_Cache::AllSaved()) KeptChanges::Write(changes->account, Unsaved());
}

Json ByPath(const Json& tree) {
  const Json flat = tree.flatten();
  Json all = Json::object();
  for (auto& [path, value] : flat.items())
    if (!path.empty()) all[path.substr(1)] = value;
  return all;
}

void Forget(const std::string& root, const Json& sent) {
  Json& cache = changes->cache[root];
  if (root == RecordRoot() && !sent.empty()) {
    changes->taken.update(sent);
    changes->sent.clear();
    changes->updates++;
  }
  for (auto& [path, value] : sent.items())  // what changed meanwhile stays for the next time
    if (auto now = cache.find(path); now != cache.end() && *now == value) {
      cache.erase(now);
      changes->paid.erase(path);
    }
}

// An update can arrive, and its answer be lost on the way back: the record tells.
void HearOf(const KeptChanges& kept, const std::string& writers) {
  if (writers.find(kept.mark) != writers.npos) Forget(RecordRoot(), kept.sent);
  changes->sent.clear();
}

// `record` is what the cloud has now.
void TakeUpKept(const Json& record) {
  const Json there = ByPath(record);
  const std::string writers = there.value(writerPath, "");
  const auto kept = FirebaseDB_Cache::AllSaved() ? KeptChanges::Read(changes->account) : Unsaved();
  changes->lastWriter = writers;
  if (!kept) return;
  TakeIn(*kept);
  HearOf(*kept, writers);
  if (!kept->FollowedBy(writers)) {
    auto left = Unsaved();
    if (left.Join(RecordRoot(), there)) RecordNotice::Show("LK.Owed");
    TakeIn(left);
  }
  if (FirebaseDB_Cache::AllSaved()) return KeptChanges::Remove(changes->account);
  StartWaiting();
  KeepChanges();  // what was joined once is not joined again
}

// A value that the server will never take must not hold up the others: it is found by halves, and given up.
void Send(const std::string& root, const Json& sent, const std::string& account,
          const FirebaseDB_Cache::OnResult& onResult) {
  if (account != FirebaseAuth::UID()) return onResult(false, "Somebody else has signed in.");
  Json values = sent;
  if (root == RecordRoot() && !sent.empty()) {
    changes->sent = sent;
    values[writerPath] = (Mark() + changes->lastWriter).substr(0, longestMemory);
  }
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
    KeepChanges();
    if (changes->enableSave) changes->due = changes->atLatest = now.real + untilRetry;
  }
}

// What was taken, and nobody heard it, would be sent again at the next start.
void SaveAndWait() {
  FirebaseDB_Cache::SaveNow();
  const auto end = std::chrono::steady_clock::now() + farewell;
  while (changes->sending && std::chrono::steady_clock::now() < end) {
    RunTasks();
    std::this_thread::sleep_for(1ms);
  }
}

}  // namespace

FirebaseDB_Cache::Pause::Pause() { changes->pauses++; }
FirebaseDB_Cache::Pause::~Pause() { changes->pauses--; }
bool FirebaseDB_Cache::Pause::On() { return changes->pauses > 0; }

FirebaseDB_Cache::Receipt::Receipt(const DataStructs::Dictionalizer::StoredField* purse, int price) {
  if (purse) changes->receipt = {{purse->record->GetFullPath() + purse->name, price}};
}
FirebaseDB_Cache::Receipt::~Receipt() { changes->receipt = {}; }

FirebaseDB_Cache* FirebaseDB_Cache::saveExecutor() { return KeptService(inst, "FirebaseDB_CacheSaver"); }

void FirebaseDB_Cache::OnCreate() {
  for (auto notice : {&appNotices->paused, &appNotices->focusLost}) notice->Add(this, SaveNow);
  appNotices->quitting.Add(this, SaveAndWait);
}

const Json& FirebaseDB_Cache::Pending() { return changes->cache[RecordRoot()]; }

bool FirebaseDB_Cache::AllSaved() {
  return std::ranges::all_of(changes->cache, [](auto& batch) { return batch.second.empty(); });
}

void FirebaseDB_Cache::SetRecordKnown(bool known) {
  changes->known = known ? FirebaseAuth::UID() : "";
  if (known)
    changes->taken = ByPath({{"gamesave", UserDataDictionary::Gamesave().SaveRecursively()},
                             {"items", UserDataDictionary::Items().SaveRecursively()},
                             {"settings", UserDataDictionary::Settings().SaveRecursively()},
                             {"stats", UserDataDictionary::Stats().SaveRecursively()}});
}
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
  for (auto& [path, value] : values.items())
    if (value == true && !changes->receipt.is_null()) changes->paid[path] = std::exchange(changes->receipt, {});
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
  if (now.real >= changes->keepAt) KeepChanges();
  if (changes->enableSave && now.real >= changes->waitingSince + untilTold && !std::exchange(changes->told, true))
    RecordNotice::Show("LK.Unsaved");
  if (now.real >= changes->due) SaveCacheInternal();
}

void FirebaseDB_Cache::SaveCacheInternal() {
  changes->due = never;
  if (!AllSaved()) SaveCache();
}

void FirebaseDB_Cache::SaveNow() {
  KeepChanges();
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
  const std::string account = changes->account;
  auto answer = [asked = std::exchange(changes->waiting, {}), account](bool success, const CloudError& error) {
    changes->sending = false;
    if (changes->waitingSince != never && account == changes->account) Answered(success);
    for (auto& onResult : asked)
      if (onResult) onResult(success, error);
    if (!changes->sending && !changes->waiting.empty()) SendPending();
  };
  FirebaseDB_Main::LoadField(writerPath, [=](const Json& value, const std::string& error) {
    if (!error.empty() || account != changes->account) return answer(false, error);
    const std::string writers = value.is_string() ? value.get<std::string>() : "";
    const KeptChanges own = Unsaved();
    HearOf(own, writers);
    if (own.FollowedBy(writers)) return SendAll(changes->cache, account, answer);
    if (RecordKnown()) playedElsewhere();
    answer(false, "The player has played on elsewhere.");
  });
}

void FirebaseDB_Cache::SendKept(OnResult onResult) {
  FirebaseDB_Main::LoadField("", [=](const Json& record, const std::string& error) {
    if (!error.empty()) return onResult(false, error);
    DropForeign();
    TakeUpKept(record);
    SaveCache(onResult);
  });
}

void FirebaseDB_Cache::CleanCache() {
  changes->cache.clear();
  changes->sent.clear();
  changes->paid.clear();
  StopWaiting();
}

void FirebaseDB_Cache::EnableSaveCache(bool enable) {
  changes->enableSave = enable;
  if (!enable) changes->due = never;
}

void FirebaseDB_Cache::EnableCache(bool enable) { changes->enableCache = enable; }

SCENE_NAMES(FirebaseDB_Cache)
