#include "game/player_data/send_changes.h"

#include "engine/core/log.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_main.h"
#include "game/player_data/unsaved_changes.h"

using Json = nlohmann::json;

using OnResult = FirebaseDB_Main::OnResult;

static void SendHalves(const std::string& root, const Json& values, const std::string& account,
                       const OnResult& onResult);

static void SendValues(const std::string& root, const Json& values, const std::string& account,
                       const OnResult& onResult) {
  auto& changes = UnsavedChanges::Current();
  if (account != FirebaseAuth::UID()) return onResult(false, "Another account has signed in.");
  FirebaseDB_Main::SaveDictionary(root, changes.BeginUpdate(root, values),
                                  [=, &changes](bool success, const CloudError& error) {
                                    const bool refused = !success && error.permanent;
                                    if (changes.Account() != account || (!success && !refused))
                                      return onResult(success, error);
                                    if (refused && values.size() > 1)
                                      return SendHalves(root, values, account, onResult);
                                    if (refused) LogError("The server rejected " + values.begin().key() + ": " + error);
                                    changes.RemoveSaved(root, values);
                                    onResult(true, "");
                                  });
}

static void SendHalves(const std::string& root, const Json& values, const std::string& account,
                       const OnResult& onResult) {
  const auto middle = std::next(values.begin(), long(values.size() / 2));
  SendValues(root, Json(values.begin(), middle), account,
             [=, rest = Json(middle, values.end())](bool success, const CloudError& error) {
               if (success) SendValues(root, rest, account, onResult);
               else onResult(false, error);
             });
}

static void SendAll(UnsavedChanges::ByRoot left, const std::string& account, const OnResult& onResult) {
  if (left.empty()) return onResult(true, "");
  const auto first = left.extract(left.begin());
  SendValues(first.key(), first.mapped(), account, [=](bool success, const CloudError& error) {
    if (success) SendAll(left, account, onResult);
    else onResult(false, error);
  });
}

void SendChanges(std::function<void(bool, const CloudError&)> onResult) {
  auto& changes = UnsavedChanges::Current();
  SendAll(changes.All(), changes.Account(), onResult);
}
