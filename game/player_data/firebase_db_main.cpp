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

namespace {

Global<int> readings{0};

struct Reading {
  int number;
  std::string account;
  std::vector<FirebaseDB_Main::Record*> records;
  FirebaseDB_Main::OnProgress onProgress;
  FirebaseDB_Main::OnEnd onEnd;

  bool IsCurrent() const { return number == readings && account == FirebaseAuth::UID(); }
  float Done(size_t count) const { return float(count) / float(records.size()); }
};

std::string UserPath(const std::string& path) {
  return FirebaseDB_Main::rootDirectory + FirebaseAuth::UID() + "/" + path;
}

void ReadFrom(const Reading& reading, size_t next) {
  if (next == reading.records.size()) {
    FirebaseAuth::SetSuccessfullyLoggedIn(true);
    return reading.onEnd("");
  }
  FirebaseDB_Main::Record* record = reading.records[next];
  CloudDatabase::Default().Read(UserPath(record->GetFullPath()), [=](const Tree& value, const std::string& error) {
    if (!reading.IsCurrent()) return;
    if (!error.empty()) {
      reading.onProgress(nullptr, reading.Done(next), error);
      return reading.onEnd(error);
    }
    record->Load(value.is_object() ? &value : nullptr);
    reading.onProgress(record, reading.Done(next + 1), "");
    ReadFrom(reading, next + 1);
  });
}

void SaveFrom(const std::vector<FirebaseDB_Main::Record*>& records, size_t next,
              const FirebaseDB_Main::OnProgress& onProgress) {
  if (next == records.size()) return;
  FirebaseDB_Main::SaveDictionary(UserPath(records[next]->GetFullPath()), records[next]->SaveRecursively(),
                                  [=](bool success, const std::string& error) {
                                    onProgress(records[next], float(next + 1) / float(records.size()), error);
                                    if (success) SaveFrom(records, next + 1, onProgress);
                                  });
}

}  // namespace

void FirebaseDB_Main::LoadAllFiles(std::vector<Record*> records, OnProgress loadProgress, OnEnd onEnd) {
  auto refuse = [&](const std::string& why) {
    loadProgress(nullptr, 0, why);
    onEnd("");  // counts as a success: there is nothing to load, and the caller can go on
  };
  if (FirebaseAuth::UID().empty()) {
    LogWarning("Loading not possible due to empty UID");
    return refuse("Loading not possible due to empty UID");
  }
  std::erase(records, nullptr);
  if (records.empty()) return refuse("Loading list is empty.");
  LogInfo("Attempting to Download All Files");
  loadProgress(nullptr, 0, "");
  readings = readings + 1;
  ReadFrom({readings, FirebaseAuth::UID(), std::move(records), std::move(loadProgress), std::move(onEnd)}, 0);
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
  if (!FirebaseDB_Cache::IsRecordLoaded()) return saveProgress(nullptr, 0, "The record isn't loaded yet.");
  SaveFrom(records, 0, saveProgress);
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
