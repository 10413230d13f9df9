#include "game/foundation/firebase_remote_config.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/core/clock.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/read_number.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "services/cloud/cloud_database.h"

namespace {

constexpr double cacheSeconds = 300;
constexpr double TIMEOUT = 8;  // seconds; short, since the player is waiting

struct Config {
  // Until the real values are fetched, every version of the game counts as too old.
  std::map<std::string, std::string> values{{FirebaseRemoteConfig::ACTIVE_GAME_VERSION_KEY, "999.999.999"}};
  bool fetching = false;
  double fetchedAt = -cacheSeconds;
  std::string fetchedFrom;
};
Global<Config> config;

void Fetch(const FirebaseRemoteConfig::OnDone& onDone) {
  auto report = [onDone](const std::string& message) {
    if (onDone) onDone(message.empty(), message);
  };
  if (config->fetching) {
    LogWarning("A process of fetching remote config is running.");
    return report("A process of fetching remote config is running.");
  }
  if (now.real < config->fetchedAt + cacheSeconds && config->fetchedFrom == Cloud().address) return report("");
  config->fetching = true;
  LogInfo("Fetching Remote Config...");
  auto take = [report](const nlohmann::json& answer, const std::string& error) {
    config->fetching = false;
    if (!error.empty()) {
      LogWarning("Fetch encountered an error. " + error);
      return report("Fetch failed");
    }
    std::map<std::string, std::string> values;
    for (auto& [key, value] : answer.items()) values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    config->values = std::move(values);
    config->fetchedAt = now.real;
    config->fetchedFrom = Cloud().address;
    FirebaseRemoteConfig::apply();
    report("");
  };
  CallCloud("GET", "/config", nullptr, take, TIMEOUT);
}

template <class T> T Number(const std::string& key, T defaultValue) {
  return ReadNumber<T>(FirebaseRemoteConfig::GetString(key, "")).value_or(defaultValue);
}

}  // namespace

void FirebaseRemoteConfig::FetchRemote(OnDone onDone) {
  MainThreadDispatcher::Invoke([onDone] { Fetch(onDone); });
}

bool FirebaseRemoteConfig::isFatching() { return config->fetching; }

std::string FirebaseRemoteConfig::GetString(const std::string& key, const std::string& defaultValue) {
  auto found = config->values.find(key);
  return found == config->values.end() ? defaultValue : found->second;
}
int FirebaseRemoteConfig::GetInt(const std::string& key, int defaultValue) {
  return int(Number<int64_t>(key, defaultValue));
}
float FirebaseRemoteConfig::GetFloat(const std::string& key, float defaultValue) {
  return float(Number<double>(key, defaultValue));
}
bool FirebaseRemoteConfig::GetBool(const std::string& key, bool defaultValue) {
  std::string text = GetString(key, "");
  return text == "true" || text == "1" ? true : text == "false" || text == "0" ? false : defaultValue;
}
