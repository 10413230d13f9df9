#include "game/player_data/unsaved_changes.h"

#include "engine/core/global.h"
#include "game/foundation/files/device_secret.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"
#include "services/cloud/cloud_database.h"

using Json = nlohmann::json;

static std::string KeyOf(const std::string& account) { return KeyAtThisServer("unsaved/" + account); }

static bool IsMoney(const std::string& path) { return path == "items/pearls" || path == "items/shells"; }

static bool IsStock(const std::string& path) {
  return path.starts_with("items/") && path != "items/mussels" && path != "items/vipLevel";
}

static bool IsReached(const std::string& path) { return !path.starts_with("stats/") && !path.starts_with("settings/"); }
static int Count(const Json& value) { return value.is_number() ? value.get<int>() : 0; }

// What was gained here is added, and of what both have changed the best counts.
static Json Joined(const std::string& path, const Json& before, const Json& here, const Json& there) {
  if (there.is_null() || there == before) return here;
  if (path.starts_with("settings/")) return there;
  if (here.is_boolean() && there.is_boolean()) return here.get<bool>() || there.get<bool>();
  if (!here.is_number() || !there.is_number()) return there;
  if (!IsStock(path)) return std::max(here, there);
  const int left = Count(there) + Count(here) - Count(before);
  return IsMoney(path) ? left : std::max(left, 0);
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
  if (receipt && root == RecordRoot())
    for (auto& [path, value] : values.items()) WriteReceipt(path, value);
  all.update(values);
}

void UnsavedChanges::WriteReceipt(const std::string& path, const Json& value) {
  if (IsStock(path) && value.is_number()) {
    const Json before = changes[RecordRoot()].value(path, known.value(path, Json()));
    receipt->paid[path] = receipt->paid.value(path, 0) + Count(before) - Count(value);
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
  for (auto& [path, cost] : paid.items()) {
    const Json here = record.value(path, Json());
    if (here != now.value(path, Json()) || here == known.value(path, Json())) continue;
    for (auto& [purse, price] : cost.items())  // both have bought or earned it
      if (record.contains(purse)) record[purse] = Count(record[purse]) + Count(price);
  }
  bool owes = false;
  for (auto& [path, here] : record.items()) {
    const Json there = now.value(path, Json());
    here = Joined(path, known.value(path, Json()), here, there);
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
