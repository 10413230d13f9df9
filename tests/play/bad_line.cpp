#include "tests/play/bad_line.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

static constexpr float lostOfAll = 0.05f, sentAgainAfter = 0.4f;

static int Listen() {
  const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  const sockaddr_in any{.sin_family = AF_INET};
  if (bind(listener, reinterpret_cast<const sockaddr*>(&any), sizeof any) != 0 || listen(listener, 4) != 0)
    throw std::runtime_error("no port for a bad line");
  return listener;
}

int BadLine::Port() const {
  sockaddr_in address{};
  socklen_t size = sizeof address;
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  return ntohs(address.sin_port);
}

BadLine::BadLine(int target, float delay) : listener(Listen()), target(target), delay(delay) {
  Game::betweenFrames = [this](float seconds) { Step(seconds); };
}

BadLine::~BadLine() {
  Game::betweenFrames = others;
  close(listener);
  for (Way& way : ways) close(way.from);  // the other one's `to`
}

void BadLine::Join() {
  const int guest = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (guest < 0) return;
  const int host = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), on = 1;
  const sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(uint16_t(target)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  if (connect(host, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
    throw std::runtime_error("nobody at the other end of the bad line");
  for (int end : {guest, host}) setsockopt(end, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  ways.push_back({guest, host});
  ways.push_back({host, guest});
}

void BadLine::Carry(Way& way) {
  char bytes[1 << 16];
  ssize_t got;
  while ((got = recv(way.from, bytes, sizeof bytes, MSG_DONTWAIT)) > 0) {
    float arrives = time + delay;
    if (std::uniform_real_distribution<float>()(chance) < lostOfAll) arrives += sentAgainAfter;
    if (!way.under.empty()) arrives = std::max(arrives, way.under.back().first);
    way.under.emplace_back(arrives, std::string(bytes, size_t(got)));
  }
  for (; !way.under.empty() && way.under.front().first <= time; way.under.pop_front())
    send(way.to, way.under.front().second.data(), way.under.front().second.size(), MSG_NOSIGNAL);
  if (got == 0 && way.under.empty()) shutdown(way.to, SHUT_WR);  // closed there, so here too
}

void BadLine::Step(float seconds) {
  if (others) others(seconds);
  time += seconds;
  if (cut) return;
  Join();
  for (Way& way : ways) Carry(way);
}
