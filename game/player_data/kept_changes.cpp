#include "game/player_data/kept_changes.h"

#include "game/foundation/files/device_secret.h"
#include "services/cloud/cloud_database.h"

using Json = nlohmann::json;

static std::string KeyOf(const std::string& account) { return KeyAtThisServer("unsaved/" + account); }

static bool IsMoney(const std::string& path) { return path == "items/pearls" || path == "items/shells"; }

static bool IsStock(const std::string& path) {
  return path.starts_with("items/") && path != "items/mussels" && path != "items/vipLevel";
}

static Json Joined(const std::string& path, const Json& before, const Json& here, const Json& there) {
  if (there.is_null() || there == before) return here;
  if (path.starts_with("settings/")) return there;
  if (here.is_boolean() && there.is_boolean()) return here.get<bool>() || there.get<bool>();
  if (!here.is_number() || !there.is_number()) return there;
  if (!IsStock(path)) return std::max(here, there);
  const int had = before.is_number() ? before.get<int>() : 0;
  const int left = there.get<int>() + here.get<int>() - had;
  return IsMoney(path) ? left : std::max(left, 0);
}

bool KeptChanges::FollowedBy(const std::string& writers) const {
  return writers == lastWriter || writers.starts_with(mark.substr(0, mark.find('/') + 1));
}

bool KeptChanges::Join(const std::string& root, const Json& there) {
  Json& record = changes[root];
  for (auto& [path, cost] : paid.items())
    for (auto& [purse, price] : cost.items())
      if (there.value(path, Json()) == true && before.value(path, Json()) != true && record.contains(purse))
        record[purse] = record[purse].get<int>() + price.get<int>();
  bool owes = false;
  for (auto& [path, here] : record.items()) {
    const Json now = there.value(path, Json());
    here = Joined(path, before.value(path, Json()), here, now);
    before[path] = now;
    owes = owes || (IsMoney(path) && here < 0);
  }
  return owes;
}

std::optional<KeptChanges> KeptChanges::Read(const std::string& account) {
  const Json kept = Json::parse(SealedPreference(KeyOf(account)), nullptr, false);
  if (!kept.is_object()) return {};
  auto part = [&](const char* name) { return kept.value(name, Json::object()); };
  return KeptChanges{.changes = part("changes"),
                     .before = part("before"),
                     .paid = part("paid"),
                     .sent = part("sent"),
                     .mark = kept.value("mark", "/"),
                     .lastWriter = kept.value("lastWriter", "")};
}

void KeptChanges::Write(const std::string& account, const KeptChanges& kept) {
  SetSealedPreference(KeyOf(account), Json{{"changes", kept.changes},
                                           {"before", kept.before},
                                           {"paid", kept.paid},
                                           {"sent", kept.sent},
                                           {"mark", kept.mark},
                                           {"lastWriter", kept.lastWriter}}
                                          .dump());
}

void KeptChanges::Remove(const std::string& account) { SetSealedPreference(KeyOf(account), ""); }
