// What operators tell all games without a new build: the file config.json, read anew whenever it changes.
#pragma once
#include <filesystem>
#include <memory>
#include <mutex>
#include <string>

#include "server/record.h"

namespace Backend {

class RemoteConfig {
public:
  RemoteConfig(const std::string& file, bool partner, bool mayBeNew);  // a missing one is made only for a new server

  // Names and texts. A game server that leaves out its address or ports is this one, as the caller reaches it.
  Json For(const std::string& callersHost, int webPort, int gamePort);
  std::shared_ptr<const std::string> Bonuses();  // the table of what looks bring in matches, likewise

private:
  void Refresh();

  const std::string file;
  const bool partner;  // games learn where the partner platform is: here, unless the file says otherwise
  std::mutex mutex;    // guards all below
  std::filesystem::file_time_type read{};
  Json values;
  std::shared_ptr<const std::string> bonuses;
};

}  // namespace Backend
