#include "server/settings.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <variant>

#include "server/listen.h"

using Json = nlohmann::json;
using Places = std::map<std::string, std::variant<std::string*, int*, bool*>>;

static const char* TypeOf(const std::string&) { return "a text in quotation marks"; }
static const char* TypeOf(int) { return "a number"; }
static const char* TypeOf(bool) { return "true or false"; }

static void Read(const Json& json, const Places& places) {
  if (!json.is_object()) throw std::runtime_error("settings, and the \"limits\" in them, have to be in braces");
  for (auto& [name, value] : json.items()) {
    auto place = places.find(name);
    if (place == places.end()) throw std::runtime_error("there is no setting \"" + name + "\"");
    auto read = [&name, &value](auto* target) {
      try {
        value.get_to(*target);
      } catch (const Json::type_error&) {
        throw std::runtime_error("\"" + name + "\" has to be " + TypeOf(*target));
      }
    };
    std::visit(read, place->second);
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
    if (std::max(settings.webPort, settings.gamePort) > 65535 || std::min(settings.webPort, settings.gamePort) < 0)
      throw std::runtime_error("ports have to be from 0 to 65535");
    if (!settings.proxy.empty() && !Backend::ReadAddress(settings.proxy))
      throw std::runtime_error("\"proxy\" has to be an address, like \"127.0.0.1\"");
  } catch (const std::exception& error) {
    throw std::runtime_error(file + ": " + error.what());
  }
  return settings;
}
