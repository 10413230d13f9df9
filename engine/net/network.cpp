#include "engine/net/network.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <optional>

#include "engine/core/global.h"
#include "engine/net/tcp_client.h"

static Global<std::optional<bool>> scripted;

bool NetworkOff() { return scripted.value == false; }

void SetNetwork(bool on) {
  scripted = std::optional(on);
  if (!on) TcpClient::LoseAll();
}

bool NetworkReachable() {
  if (scripted.value) return *scripted.value;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // not known: let the requests find out
  bool found = false;
  for (ifaddrs* one = all; one; one = one->ifa_next)
    found |= one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6) &&
             (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
  freeifaddrs(all);
  return found;
}
