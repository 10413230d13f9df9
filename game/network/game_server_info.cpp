#include "game/network/game_server_info.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "engine/core/blank.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/json/json_record.h"

namespace {

Global<std::vector<GameServerInfo>> serverData;

// A server behind an HTTPS proxy lists its own, unencrypted port. Use the proxy's port instead.
void UseProxyAddress(GameServerInfo& server, const std::string& address) {
  constexpr std::string_view scheme = "https://";
  if (!address.starts_with(scheme)) return;
  const std::string host = address.substr(scheme.size(), address.find('/', scheme.size()) - scheme.size());
  const size_t colon = host.find(':', host.rfind(']') == host.npos ? 0 : host.rfind(']'));
  if (host.substr(0, colon) != server.IP) return;
  server.protocol = "https";
  server.RESTPort = colon == host.npos ? 443 : std::atoi(host.c_str() + colon + 1);
}

}  // namespace

std::string GameServerInfo::RestUrlWithPort() const { return protocol + "://" + IP + ":" + std::to_string(RESTPort); }

const GameServerLocalization* GameServerInfo::GetLocalization(const std::string& language) const {
  auto found = std::ranges::find(localization, language, &GameServerLocalization::language);
  if (found != localization.end()) return &*found;
  return localization.empty() ? nullptr : &localization.front();
}

void GameServerManager::Rebuild(const std::function<std::string(const std::string& key)>& read,
                                const std::string& address) {
  serverData->clear();
  for (int number = 0; number < 100; number++) {
    std::string key = "ServerInfo_" + std::to_string(number), text = read(key);
    try {
      if (auto info = FromJson<GameServerInfo>(text)) {
        UseProxyAddress(*info, address);
        serverData->push_back(std::move(*info));
      }
    } catch (const std::exception&) {
      LogError("Cannot parse " + key + " " + text);
    }
  }
}

const GameServerInfo* GameServerManager::Get(const std::string& serverId) {
  bool blank = IsBlank(serverId);
  auto found = std::ranges::find(*serverData, serverId, &GameServerInfo::id);
  if (!blank && found != serverData->end()) return &*found;
  LogError("Cannot get server ip by name: " + (blank ? "null or white space" : serverId));
  return nullptr;
}

std::vector<GameServerInfo> GameServerManager::GetAllDisplayServers() {
  std::vector<GameServerInfo> shown;
  std::ranges::copy_if(*serverData, std::back_inserter(shown), &GameServerInfo::display);
  std::ranges::stable_sort(shown, std::ranges::greater(), &GameServerInfo::order);
  return shown;
}
