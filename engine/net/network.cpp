#include "engine/net/network.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <optional>

#include "engine/core/global.h"
#include "engine/net/tcp_client.h"

static Global<std::optional<bool>> scripted;

bool NetworkOff() { return scripted.value == false; }

void SetNetwork(bool on) {
  scripted = std::optional(on);
  if (!on) TcpClient::DisconnectAll();
}

bool NetworkReachable() {
  if (scripted.value) return *scripted.value;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // unknown: requests will find out
  bool found = false;
  for (ifaddrs* one = all; one; one = one->ifa_next)
    found |= one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6) &&
             (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return found;
}

std::vector<LocalNetwork> LocalNetworks() {
  auto address = [](const sockaddr* of) { return reinterpret_cast<const sockaddr_in*>(of)->sin_addr; };
  constexpr unsigned wanted = IFF_BROADCAST | IFF_RUNNING;
  std::vector<LocalNetwork> found;
  ifaddrs* all = nullptr;
  getifaddrs(&all);
  for (ifaddrs* one = all; one; one = one->ifa_next)
    if (one->ifa_addr && one->ifa_addr->sa_family == AF_INET && (one->ifa_flags & wanted) == wanted)
      found.push_back({address(one->ifa_addr), address(one->ifa_broadaddr)});
  freeifaddrs(all);
  if (found.empty() || NetworkOff()) return {{{htonl(INADDR_LOOPBACK)}, {htonl(0x7FFFFFFF)}}};
  return found;
}

std::string ToText(in_addr address) {
  char text[INET_ADDRSTRLEN];
  return inet_ntop(AF_INET, &address, text, sizeof text);
}
