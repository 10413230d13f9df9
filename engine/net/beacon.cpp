#include "engine/net/beacon.h"

#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/core/log.h"
#include "engine/net/network.h"

bool Beacon::Open() {
  Close();
  socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int on = 1;
  setsockopt(socket, SOL_SOCKET, SO_BROADCAST, &on, sizeof on);
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  return socket >= 0;
}

bool Beacon::Listen(int port) {
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port))};
  if (Open() && bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) return true;
  LogWarning("Can't listen on UDP port " + std::to_string(port) + ": " + std::strerror(errno));
  Close();
  return false;
}

void Beacon::Close() {
  if (socket >= 0) close(socket);
  socket = -1;
}

void Beacon::Broadcast(const std::string& text, int port) const {
  if (!IsOpen() || NetworkOff() || text.size() > longestMessage) return;
  for (auto& network : LocalNetworks()) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = network.broadcast};
    sendto(socket, text.data(), text.size(), 0, reinterpret_cast<sockaddr*>(&address), sizeof address);
  }
}

std::optional<Beacon::Message> Beacon::Next() {
  char text[longestMessage + 1];
  sockaddr_in address{};
  socklen_t size = sizeof address;
  ssize_t length = IsOpen() ? recvfrom(socket, text, sizeof text, 0, reinterpret_cast<sockaddr*>(&address), &size) : -1;
  if (length < 0) return {};
  if (NetworkOff() || size_t(length) > longestMessage) return Message();  // longer texts aren't from this game
  return Message{ToText(address.sin_addr), {text, size_t(length)}, ntohs(address.sin_port)};
}
