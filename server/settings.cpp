#include "server/settings.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

using Json = nlohmann::json;

ServerSettings ServerSettings::FromFile(const std::string& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("There is no settings file " + file);
  ServerSettings settings;
  try {
    Json json = Json::parse(in, nullptr, true, true);
    for (auto& [name, value] : json.items()) {
      if (name == "folder") value.get_to(settings.folder);
      else if (name == "address") value.get_to(settings.address);
      else if (name == "webPort") value.get_to(settings.webPort);
      else if (name == "gamePort") value.get_to(settings.gamePort);
      else if (name == "webAddress") value.get_to(settings.webAddress);
      else if (name == "awaySeconds") value.get_to(settings.awaySeconds);
      else throw std::runtime_error("there is no setting \"" + name + "\"");
    }
  } catch (const std::exception& error) {
    throw std::runtime_error(file + ": " + error.what());
  }
  return settings;
}
