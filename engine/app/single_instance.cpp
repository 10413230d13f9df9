#include "engine/app/single_instance.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <thread>

// An abstract socket, whose name begins with a zero byte. It has no file and disappears with the process, even after a
// crash.
static std::pair<sockaddr_un, socklen_t> AddressOf(const std::string& name) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  std::string path = "vorlank " + std::to_string(getuid()) + " " + std::to_string(std::hash<std::string>()(name));
  path.copy(address.sun_path + 1, sizeof address.sun_path - 1);
  return {address, socklen_t(offsetof(sockaddr_un, sun_path) + 1 + path.size())};
}

void SingleInstance::Open() {
  auto [address, size] = AddressOf(name);
  int fresh = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (bind(fresh, reinterpret_cast<sockaddr*>(&address), size) == 0 && listen(fresh, 8) == 0) listener = fresh;
  else close(fresh);
}

SingleInstance::~SingleInstance() {
  if (listener >= 0) close(listener);
}

// Retries for a while: a game that is shutting down still has the socket open but no longer responds.
bool SingleInstance::SendLink(const std::string& link) {
  auto [address, size] = AddressOf(name);
  for (int tries = 0; tries < 100 && !IsFirst(); tries++) {
    int client = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    timeval timeout{10, 0};  // the running game may still be starting
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
    char nothing;
    const bool opened = connect(client, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
                        send(client, link.data(), link.size(), MSG_NOSIGNAL) == ssize_t(link.size()) &&
                        shutdown(client, SHUT_WR) == 0 && (recv(client, &nothing, 1, 0) == 0 || errno == EAGAIN);
    close(client);
    if (opened) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Open();
  }
  return false;
}

std::optional<std::string> SingleInstance::NextLink() const {
  int client = listener < 0 ? -1 : accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
  if (client < 0) return std::nullopt;
  ucred who{};
  socklen_t size = sizeof who;
  getsockopt(client, SOL_SOCKET, SO_PEERCRED, &who, &size);
  if (who.uid != getuid()) {  // every user of this computer can connect to such a socket
    close(client);
    return std::nullopt;
  }
  timeval timeout{0, 100'000};
  setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
  std::string link;
  char part[1024];
  for (ssize_t got; link.size() < 16384 && (got = recv(client, part, sizeof part, 0)) > 0;)
    link.append(part, size_t(got));
  close(client);
  return link;
}
