// The game servers to choose from, as remote configuration lists them.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/names.h"

struct GameServerLocalization {
  std::string language;  // as LanguageManager names it: "English"
  std::string name, region;
};
SCENE_RECORD(GameServerLocalization, language, name, region)

struct GameServerInfo {
  std::string id;  // kept with the last login
  std::string IP;  // a name or an address, for web calls and the game link
  std::string protocol = "http";
  int RESTPort = 8080, TCPPort = 14001;
  bool display = true;
  int order = 0;  // a higher one stands further up
  std::vector<GameServerLocalization> localization;

  std::string RestUrlWithPort() const;
  // The first one when it has none in that language, null when it has none at all.
  const GameServerLocalization* GetLocalization(const std::string& language) const;
};
SCENE_RECORD(GameServerInfo, id, IP, protocol, RESTPort, TCPPort, display, order, localization)

class GameServerManager {
public:
  // Reads "ServerInfo_0" to "ServerInfo_99" anew; `read` gives a value of remote configuration, "null" for none.
  static void Rebuild(const std::function<std::string(const std::string& key)>& read);
  static const GameServerInfo* Get(const std::string& serverId);  // null, and a line in the log, when it is unknown
  static std::vector<GameServerInfo> GetAllDisplayServers();
};
