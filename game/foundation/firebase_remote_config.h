// What the operators can change without a new version: texts by name, fetched at the start and kept for five minutes.
#pragma once
#include <functional>
#include <string>

class FirebaseRemoteConfig {
public:
  using OnDone = std::function<void(bool success, const std::string& message)>;
  static constexpr const char* ACTIVE_GAME_VERSION_KEY = "active_game_version";

  static void FetchRemote(OnDone onDone);  // starts in the next frame; one at a time, another one is refused at once
  static bool isFatching();

  // The default holds for what isn't there or is of another kind.
  static std::string GetString(const std::string& key, const std::string& defaultValue);
  static int GetInt(const std::string& key, int defaultValue);
  static float GetFloat(const std::string& key, float defaultValue);
  static bool GetBool(const std::string& key, bool defaultValue);
};
