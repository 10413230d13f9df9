#include "game/player_data/firebase_db_main.h"

#include <nlohmann/json.hpp>

#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/read_number.h"
#include "game/player_data/dictionalizer.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/firebase_db_cache.h"
#include "services/cloud/cloud_database.h"

using Tree = nlohmann::json;

static Global<int> loadRun{0};

namespace {

std::string UserPath(const std::string& path) {
  return FirebaseDB_Main::rootDirectory + FirebaseAuth::UID() + "/" + path;
}

}  // namespace

void FirebaseDB_Main::LoadAllFiles(std::vector<Record*> records, OnProgress loadProgress, OnEnd onEnd) {
  auto refuse = [&](const std::string& why) {
    loadProgress(nullptr, 0, why);
    onEnd("");  // without an account the caller goes on all the same
  };
  if (FirebaseAuth::UID().empty()) {
    LogWarning("Loading not possible due to empty UID");
    return refuse("Loading not possible due to empty UID");
  }
  std::erase(records, nullptr);
  if (records.empty()) return refuse("Loading list is empty.");
  LogInfo("Attempting to Download All Files");
  loadProgress(nullptr, 0, "");
  loadRun = loadRun + 1;
  LoadNext(std::move(records), 0, loadRun, FirebaseAuth::UID(), std::move(loadProgress), std::move(onEnd));
}

void FirebaseDB_Main::LoadNext(std::vector<Record*> records, size_t next, int run, const std::string& account,
                               OnProgress loadProgress, OnEnd onEnd) {
  if (next == records.size()) {
    FirebaseAuth::SetSuccessfullyLoggedIn(true);
    return onEnd("");
  }
  CloudDatabase::Default().Read(UserPath(records[next]->GetFullPath()),
                                [=](const Tree& value, const std::string& error) {
                                  if (run != loadRun || account != FirebaseAuth::UID()) return;
                                  if (!error.empty()) {
                                    loadProgress(nullptr, float(next) / float(records.size()), error);
                                    return onEnd(error);
                                  }
                                  records[next]->Load(value.is_object() ? &value : nullptr);
                                  loadProgress(records[next], float(next + 1) / float(records.size()), "");
                                  LoadNext(records, next + 1, run, account, loadProgress, onEnd);
                                });
}

void FirebaseDB_Main::LoadField(const std::string& path, std::function<void(const Tree&, const std::string&)> result) {
  CloudDatabase::Default().Read(UserPath(path), std::move(result));
}

void FirebaseDB_Main::SaveDictionary(const std::string& fullPath, const Tree& data, OnResult onResult) {
  auto answer = [&](bool success, const CloudError& error) {
    if (onResult) onResult(success, error);
  };
  if (FirebaseAuth::UID().empty()) return answer(false, "SaveDictionary not possible due to empty UID.");
  if (fullPath.empty()) return answer(false, "SaveDictionary not possible due to empty path.");
  if (data.empty()) return answer(true, "Nothing to save.");
  CloudDatabase::Default().Update(fullPath, data, [onResult](const CloudError& error) {
    if (onResult) onResult(error.empty(), error);
  });
}

void FirebaseDB_Main::SaveAllFiles(std::vector<Record*> records, OnProgress saveProgress) {
  std::erase(records, nullptr);
  if (records.empty()) return saveProgress(nullptr, 0, "Saving list is empty.");
  if (!FirebaseDB_Cache::RecordKnown()) return saveProgress(nullptr, 0, "The record was not read yet.");
  SaveNext(std::move(records), 0, std::move(saveProgress));
}

void FirebaseDB_Main::SaveNext(std::vector<Record*> records, size_t next, OnProgress saveProgress) {
  if (next == records.size()) return;
  SaveDictionary(UserPath(records[next]->GetFullPath()), records[next]->SaveRecursively(),
                 [=](bool success, const std::string& error) {
                   saveProgress(records[next], float(next + 1) / float(records.size()), error);
                   if (success) SaveNext(records, next + 1, saveProgress);
                 });
}

void FirebaseDB_Main::LoadOldVersionUserName(std::function<void(const std::string&, const std::string&)> result) {
  CloudDatabase::Default().Read(
      "userspublic/" + FirebaseAuth::UID() + "/username", [result](const Tree& value, const std::string& error) {
        result(value.is_null() ? "" : value.is_string() ? value.get<std::string>() : value.dump(), error);
      });
}

void FirebaseDB_Main::LoadOldVersionUserCountry(std::function<void(int, const std::string&)> result) {
  CloudDatabase::Default().Read("userspublic/" + FirebaseAuth::UID() + "/flag",
                                [result](const Tree& value, const std::string& error) {
                                  constexpr int newZealand = 125;
                                  std::string text = value.is_string() ? value.get<std::string>() : value.dump();
                                  result(value.is_null() ? newZealand : ReadNumber<int>(text).value_or(0), error);
                                });
}
