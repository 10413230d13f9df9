#include "game/player_data/unsaved_changes.h"

#include "engine/core/global.h"
#include "game/foundation/files/device_secret.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"
#include "game/player_data/stored_date.h"
#include "services/cloud/cloud_database.h"

using Json = nlohmann::json;

static std::string KeyOf(const std::string& account) { return KeyAtThisServer("unsaved/" + account); }

static bool IsMoney(const std::string& path) { return path == "items/pearls" || path == "items/shells"; }

static constexpr const char *vipEnd = "items/vipExpireTimeUTC", *vipStart = "items/vipStartTimeUTC";

static bool IsStock(const std::string& path) {
  return path.starts_with("items/") && path != "items/mussels" && path != "items/vipLevel" && path != vipStart;
}

static bool IsReached(const std::string& path) { return !path.starts_with("stats/") && !path.starts_with("settings/"); }

// The end of a membership is a stock of seconds, which a text holds.
static int64_t Count(const Json& value) {
  if (value.is_number()) return value.get<int64_t>();
  const auto date = value.is_string() ? ReadDate(value.get<std::string>()) : std::nullopt;
  return date ? std::chrono::system_clock::to_time_t(*date) : 0;
}
static Json Counted(const std::string& path, int64_t count) {
  if (path == vipEnd) return WriteDate(std::chrono::system_clock::from_time_t(count));
  return count;
}
// What there was to add to: a membership that had run out began anew.
static int64_t CountBefore(const std::string& path, const Json& before, const Json& record) {
  return path == vipEnd ? std::max(Count(before), Count(record.value(vipStart, Json()))) : Count(before);
}

// What was gained here is added, and of what both have changed the best counts.
static Json Joined(const std::string& path, const Json& before, const Json& here, const Json& there,
                   const Json& record) {
  if (there.is_null() || there == before) return here;
  if (path.starts_with("settings/")) return there;
  if (here.is_boolean() && there.is_boolean()) return here.get<bool>() || there.get<bool>();
  if (path == "gamesave/lastDailyRewardTime") return std::max(here, there);  // all are as long
  if (path != vipEnd && (!here.is_number() || !there.is_number())) return there;
  if (!IsStock(path)) return std::max(here, there);
  const int64_t left = CountBefore(path, there, record) + Count(here) - CountBefore(path, before, record);
  return Counted(path, IsMoney(path) ? left : std::max<int64_t>(left, 0));
}

static Json ByPath(const Json& tree) {
  const Json flat = tree.flatten();
  Json all = Json::object();
  for (auto& [path, value] : flat.items())
    if (!path.empty()) all[path.substr(1)] = value;
  return all;
}

UnsavedChanges& UnsavedChanges::Current() {
  static Global<UnsavedChanges> current;
  return current;
}

UnsavedChanges::Receipt::Receipt() : outer(std::exchange(Current().receipt, this)) {}
UnsavedChanges::Receipt::~Receipt() { Current().receipt = outer; }

std::string UnsavedChanges::RecordRoot() const { return FirebaseDB_Main::rootDirectory + account + "/"; }

void UnsavedChanges::BelongTo(const std::string& player) {
  if (account == player) return;
  Clear();
  account = player;
  writer.before.clear();
  if (writer.run.empty()) writer.run = FirebaseAuth::GenerateRandomString(16);
}

void UnsavedChanges::SetRecord(const Json& record) { known = ByPath(record); }

void UnsavedChanges::Add(const std::string& root, const Json& values) {
  Json& all = changes.try_emplace(root, Json::object()).first->second;
  if (root == RecordRoot())
    for (auto& [path, value] : values.items()) {
      if (value == false) paid.erase(path);
      if (receipt) WriteReceipt(path, value);
    }
  all.update(values);
}

void UnsavedChanges::WriteReceipt(const std::string& path, const Json& value) {
  if (IsStock(path) && (value.is_number() || path == vipEnd)) {
    const Json& record = changes[RecordRoot()];
    const int64_t before = CountBefore(path, record.value(path, known.value(path, Json())), record);
    receipt->paid[path] = receipt->paid.value(path, int64_t(0)) + before - Count(value);
  } else if (receipt->reached == path && value == false) {  // what was owed, and is handed over at once
    receipt->reached.clear();
  } else if (receipt->reached.empty() && IsReached(path)) {
    receipt->reached = path;
  }
  if (!receipt->reached.empty() && !receipt->paid.empty()) paid[receipt->reached] = receipt->paid;
}

void UnsavedChanges::Clear() {
  changes.clear();
  sent.clear();
  paid.clear();
  writer.updates++;  // what is still on its way keeps its mark for itself
}

bool UnsavedChanges::None() const {
  return std::ranges::all_of(changes, [](auto& values) { return values.second.empty(); });
}

Json UnsavedChanges::Sign(const std::string& root, const Json& values) {
  if (root != RecordRoot() || values.empty()) return values;
  sent = values;
  Json all = values;
  all[RecordWriter::path] = writer.Marks();
  return all;
}

void UnsavedChanges::Forget(const std::string& root, const Json& values) {
  if (root == RecordRoot() && !values.empty()) {
    known.update(values);
    sent.clear();
    writer.updates++;
  }
  Json& left = changes[root];
  for (auto& [path, value] : values.items())
    if (auto now = left.find(path); now != left.end() && *now == value) {
      left.erase(now);
      paid.erase(path);
    }
}

// An update can arrive, and its answer be lost on the way back.
void UnsavedChanges::HearOf(const RecordWriter& author, const std::string& marks) {
  const Json last = std::exchange(sent, Json::object());
  if (author.HasArrived(marks)) Forget(RecordRoot(), last);
}

bool UnsavedChanges::WroteLast(const std::string& marks) {
  HearOf(writer, marks);
  return writer.WroteLast(marks);
}

bool UnsavedChanges::Join(const Json& record) {
  const Json now = ByPath(record);
  const std::string marks = now.value(RecordWriter::path, "");
  const auto author = None() ? TakeKept() : writer;
  writer.before = marks;
  if (!author) return false;
  HearOf(*author, marks);
  const bool owes = !author->WroteLast(marks) && JoinWith(now);
  if (None()) RemoveKept();
  return owes;
}

bool UnsavedChanges::JoinWith(const Json& now) {
  Json& record = changes[RecordRoot()];
  const Json own = record;
  for (auto& [path, cost] : paid.items()) {
    const Json here = own.value(path, Json());
    auto in = [&](const Json& all) {  // false or "" while it was never written
      const Json value = all.value(path, Json());
      return value.is_null() ? Json(here.type()) : value;
    };
    const Json there = in(now), before = in(known);
    if (here == before || there == before) continue;
    const bool both = here == there;         // have bought or earned it
    const bool givesWay = here.is_string();  // to what the other device has: that was bought for nothing
    for (auto& [purse, price] : cost.items())
      if (record.contains(purse) && (both || (givesWay && Count(price) > 0)))
        record[purse] = Counted(purse, Count(record[purse]) + Count(price));
  }
  bool owes = false;
  for (auto& [path, here] : record.items()) {
    const Json there = now.value(path, Json());
    here = Joined(path, known.value(path, Json()), here, there, own);
    known[path] = there;
    owes = owes || (IsMoney(path) && here < 0);
  }
  return owes;
}

std::optional<RecordWriter> UnsavedChanges::TakeKept() {
  const Json kept = Json::parse(SealedPreference(KeyOf(account)), nullptr, false);
  if (!kept.is_object()) return {};
  auto part = [&](const char* name) { return kept.value(name, Json::object()); };
  for (const Json all = part("changes"); auto& [root, values] : all.items()) changes[root] = values;
  known.update(part("before"));
  paid = part("paid");
  sent = part("sent");
  const std::string mark = kept.value("mark", "/");
  const size_t slash = mark.find('/');
  return RecordWriter{.run = mark.substr(0, slash),
                      .updates = std::atoi(mark.c_str() + slash + 1),
                      .before = kept.value("lastWriter", "")};
}

void UnsavedChanges::Keep() const {
  Json before = Json::object();
  const auto found = changes.find(RecordRoot());
  const Json record = found == changes.end() ? Json::object() : found->second;
  for (auto& [path, value] : record.items()) before[path] = known.value(path, Json());
  SetSealedPreference(KeyOf(account), Json{{"changes", changes},
                                           {"before", before},
                                           {"paid", paid},
                                           {"sent", sent.empty() ? record : sent},  // it is kept just before it is sent
                                           {"mark", writer.Mark()},
                                           {"lastWriter", writer.before}}
                                          .dump());
}

void UnsavedChanges::RemoveKept() const { SetSealedPreference(KeyOf(account), ""); }
