#include "game/player_data/kept_changes.h"

#include "game/foundation/files/device_secret.h"
#include "services/cloud/cloud_database.h"

using Json = nlohmann::json;

static std::string KeyOf(const std::string& account) { return KeyAtThisServer("unsaved/" + account); }

std::optional<KeptChanges> KeptChanges::Read(const std::string& account) {
  const Json kept = Json::parse(SealedPreference(KeyOf(account)), nullptr, false);
  if (!kept.is_object()) return {};
  return KeptChanges{kept.at("changes"), kept.at("run"), kept.at("lastWriter")};
}

void KeptChanges::Write(const std::string& account, const KeptChanges& kept) {
  SetSealedPreference(KeyOf(account),
                      Json{{"changes", kept.changes}, {"run", kept.run}, {"lastWriter", kept.lastWriter}}.dump());
}

void KeptChanges::Remove(const std::string& account) { SetSealedPreference(KeyOf(account), ""); }
