// What belongs to this device and not to the player's record: first-run flags, sound switches, the last login.
// Main thread only.
#pragma once
#include <string>

// A flag under its key in the preferences: true only for exactly 1. Writing reaches the disk at once.
class DeviceFlag {
public:
  explicit constexpr DeviceFlag(const char* key) : key(key) {}
  operator bool() const;
  const DeviceFlag& operator=(bool value) const;

private:
  const char* key;
};

class DeviceBasedData {
public:
  static constexpr DeviceFlag showBasicTutorial{"showBasicTutorial"};  // until its first question is answered
  static constexpr DeviceFlag showQuickPlay{"showQuickPlay"};
  static constexpr DeviceFlag playerAtLeftForQuickPlay{"playerAtLeftForQuickPlay"};
  static constexpr DeviceFlag enableMusic{"enableMusic"};
  static constexpr DeviceFlag enableSFX{"enableSFX"};

  static bool GetBoolFlag(const std::string& key, bool defaultFlag);
  static void SetBoolFlag(const std::string& key, bool value);  // reaches the disk with the next save

  // The last login to the game server as JSON; only this device can read what is stored. Throws when there is none.
  static std::string lastUser();
  static void SetLastUser(const std::string& login);
};
