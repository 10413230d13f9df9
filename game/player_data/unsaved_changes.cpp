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

// What comes and goes by the piece. Mussels also come back with time, so those of two devices don't add up.
static bool IsStock(const std::string& path) {
  return path.starts_with("items/") && path != "items/mussels" && path != "items/vipLevel" && path != vipStart;
}

static bool CanBeReached(const std::string& path) {
  return !path.starts_with("stats/") && !path.starts_with("settings/");
}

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

// What one value becomes that was `before` when the devices parted: what was gained here is added, and of what both
// have changed the best counts. `record`: as it was here.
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

UnsavedChanges::Receipt::Receipt() : outer(std::exchange(Current().openReceipt, this)) {}
UnsavedChanges::Receipt::~Receipt() { Current().openReceipt = outer; }

std::string UnsavedChanges::RecordRoot() const { return FirebaseDB_Main::rootDirectory + account + "/"; }

void UnsavedChanges::BelongTo(const std::string& player) {
  if (account == player) return;
  Clear();
  account = player;
  writer.seen.clear();
  if (writer.run.empty()) writer.run = FirebaseAuth::GenerateRandomString(16);
}

void UnsavedChanges::SetRecord(const Json& record) { inCloud = ByPath(record); }

void UnsavedChanges::Add(const std::string& root, const Json& values) {
  if (root == RecordRoot())
    for (auto& [path, value] : values.items()) {
      if (value == false) receipts.erase(path);
      if (openReceipt) WriteReceipt(path, value);
    }
  Below(root).update(values);
}

void UnsavedChanges::WriteReceipt(const std::string& path, const Json& value) {
  auto& [outer, reached, paid] = *openReceipt;
  if (IsStock(path) && (value.is_number() || path == vipEnd)) {
    const Json& record = OfRecord();
    const int64_t before = CountBefore(path, record.value(path, inCloud.value(path, Json())), record);
    paid[path] = paid.value(path, int64_t(0)) + before - Count(value);
  } else if (reached == path && value == false) {  // what was owed, and is handed over at once
    reached.clear();
  } else if (reached.empty() && CanBeReached(path)) {
    reached = path;
  }
  if (!reached.empty() && !paid.empty()) receipts[reached] = paid;
}

void UnsavedChanges::Clear() {
  changes.clear();
  sent.clear();
  receipts.clear();
  writer.update++;  // what is still on its way keeps its mark for itself
}

bool UnsavedChanges::None() const {
  return std::ranges::all_of(changes, [](auto& values) { return values.second.empty(); });
}

// ---- On their way

Json UnsavedChanges::Sign(const std::string& root, const Json& values) {
  if (root != RecordRoot() || values.empty()) return values;
  sent = values;
  Json all = values;
  all[RecordWriter::path] = writer.Marks();
  return all;
}

void UnsavedChanges::Forget(const std::string& root, const Json& values) {
  if (root == RecordRoot() && !values.empty()) {
    inCloud.update(values);
    sent.clear();
    writer.update++;
  }
  Json& left = Below(root);
  for (auto& [path, value] : values.items())
    if (auto now = left.find(path); now != left.end() && *now == value) {
      left.erase(now);
      receipts.erase(path);
    }
}

// An update can arrive, and its answer be lost on the way back.
void UnsavedChanges::ForgetArrived(const RecordWriter& author, const std::string& marks) {
  const Json last = std::exchange(sent, Json::object());
  if (author.HasArrived(marks)) Forget(RecordRoot(), last);
}

bool UnsavedChanges::WroteLast(const std::string& marks) {
  ForgetArrived(writer, marks);
  return writer.WroteLast(marks);
}

// ---- Played on elsewhere

bool UnsavedChanges::Join(const Json& record) {
  const Json there = ByPath(record);
  const std::string marks = there.value(RecordWriter::path, "");
  const auto author = None() ? TakeKept() : writer;
  writer.seen = marks;
  if (!author) return false;
  ForgetArrived(*author, marks);
  bool owes = false;
  if (!author->WroteLast(marks)) {
    PayOnce(there);
    owes = JoinValues(there);
  }
  if (None()) RemoveKept();
  return owes;
}

// What was reached at both devices: one of the two payments, or rewards, is taken back. So is what was paid for
// something that gives way to what the other device has.
void UnsavedChanges::PayOnce(const Json& there) {
  Json& record = OfRecord();
  for (auto& [path, paid] : receipts.items()) {
    const Json here = record.value(path, Json());
    auto in = [&](const Json& all) {  // false or "" while it was never written
      const Json value = all.value(path, Json());
      return value.is_null() ? Json(here.type()) : value;
    };
    const Json now = in(there), before = in(inCloud);
    if (here == before || now == before) continue;
    const bool both = here == now, givesWay = here.is_string();
    for (auto& [purse, amount] : paid.items())
      if (record.contains(purse) && (both || (givesWay && Count(amount) > 0)))
        record[purse] = Counted(purse, Count(record[purse]) + Count(amount));
  }
}

bool UnsavedChanges::JoinValues(const Json& there) {
  bool owes = false;
  const Json own = OfRecord();
  for (auto& [path, here] : OfRecord().items()) {
    const Json now = there.value(path, Json());
    here = Joined(path, inCloud.value(path, Json()), here, now, own);
    inCloud[path] = now;
    owes = owes || (IsMoney(path) && here < 0);
  }
  return owes;
}

// ---- In the profile

std::optional<RecordWriter> UnsavedChanges::TakeKept() {
  const Json kept = Json::parse(SealedPreference(KeyOf(account)), nullptr, false);
  if (!kept.is_object()) return {};
  auto part = [&](const char* name) { return kept.value(name, Json::object()); };
  for (const Json all = part("changes"); auto& [root, values] : all.items())
    if (!values.empty()) changes[root] = values;
  inCloud.update(part("before"));
  receipts = part("paid");
  sent = part("sent");
  const std::string mark = kept.value("mark", "/");
  const size_t slash = mark.find('/');
  return RecordWriter{.run = mark.substr(0, slash),
                      .update = std::atoi(mark.c_str() + slash + 1),
                      .seen = kept.value("lastWriter", "")};
}

void UnsavedChanges::Keep() const {
  const auto found = changes.find(RecordRoot());
  const Json record = found == changes.end() ? Json::object() : found->second;
  Json before = Json::object();
  for (auto& [path, value] : record.items()) before[path] = inCloud.value(path, Json());
  SetSealedPreference(KeyOf(account), Json{{"changes", changes},
                                           {"before", before},
                                           {"paid", receipts},
                                           {"sent", sent.empty() ? record : sent},  // it is kept just before it is sent
                                           {"mark", writer.Mark()},
                                           {"lastWriter", writer.seen}}
                                          .dump());
}

void UnsavedChanges::RemoveKept() const { SetSealedPreference(KeyOf(account), ""); }
