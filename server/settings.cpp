#include "server/settings.h"

#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <variant>

#include "server/listen.h"

using Json = nlohmann::json;
using Places = std::map<std::string, std::variant<std::string*, int*, bool*>>;

static void Read(const Json& json, const Places& places) {
  for (auto& [name, value] : json.items()) {
    auto place = places.find(name);
    if (place == places.end()) throw std::runtime_error("there is no setting \"" + name + "\"");
    std::visit([&value](auto* target) { value.get_to(*target); }, place->second);
  }
}

ServerSettings ServerSettings::FromFile(const std::string& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("There is no settings file " + file);
  ServerSettings settings{.copies = true};
  ServerLimits& limits = settings.limits;
  try {
    Json json = Json::parse(in, nullptr, true, true);
    if (auto given = json.find("limits"); given != json.end()) {
      Read(*given, {{"wrongPasswords", &limits.wrongPasswords},
                    {"joins", &limits.joins},
                    {"numbers", &limits.numbers},
                    {"newAccounts", &limits.newAccounts},
                    {"resetMails", &limits.resetMails},
                    {"reports", &limits.reports},
                    {"messagesEachSecond", &limits.messagesEachSecond},
                    {"connections", &limits.connections},
                    {"callKilobytes", &limits.callKilobytes},
                    {"recordKilobytes", &limits.recordKilobytes},
                    {"growthMegabytes", &limits.growthMegabytes},
                    {"trustScores", &limits.trustScores}});
      json.erase(given);
    }
    Read(json, {{"folder", &settings.folder},
                {"address", &settings.address},
                {"webPort", &settings.webPort},
                {"gamePort", &settings.gamePort},
                {"webAddress", &settings.webAddress},
                {"proxy", &settings.proxy},
                {"partner", &settings.partner},
                {"copies", &settings.copies},
                {"awaySeconds", &settings.awaySeconds}});
    if (!settings.proxy.empty() && !Backend::ReadAddress(settings.proxy))
      throw std::runtime_error("\"proxy\" has to be an address, like \"127.0.0.1\"");
  } catch (const std::exception& error) {
    throw std::runtime_error(file + ": " + error.what());
  }
  return settings;
}
