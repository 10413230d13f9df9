#include "server/listen.h"

#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <cstring>
#include <stdexcept>

#include "engine/core/log.h"
#include "server/settings.h"

namespace Backend {

namespace asio = boost::asio;
using asio::ip::tcp;

// Bytes that the system keeps of each caller's, unread, and for him. By itself it would keep megabytes, until it has no
// memory left for anybody's; and it takes twice of what is said here, from each of thousands who wait.
constexpr int KeptUnread = 16 << 10, KeptForHim = 64 << 10;

bool HasHungUp(int line) {
  pollfd asked{line, POLLRDHUP, 0};
  return poll(&asked, 1, 0) != 0;
}

// A server that listens at both kinds sees the older one inside the newer.
static asio::ip::address Unmapped(const asio::ip::address& address) {
  return address.is_v6() && address.to_v6().is_v4_mapped() ? address.to_v6().to_v4() : address;
}

static tcp::acceptor Listen(asio::io_context& network, const std::string& address, int port) {
  try {
    const tcp::endpoint here(asio::ip::make_address(address), uint16_t(port));
    tcp::acceptor acceptor(network, here.protocol());
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    acceptor.set_option(tcp::no_delay(true));  // whoever is taken in has these too
    acceptor.set_option(asio::socket_base::send_buffer_size(KeptForHim));
    acceptor.set_option(asio::socket_base::receive_buffer_size(KeptUnread));
    acceptor.bind(here);
    acceptor.listen();
    return acceptor;
  } catch (const std::exception& error) {
    throw std::runtime_error("Can't listen at " + address + ":" + std::to_string(port) + ": " + error.what());
  }
}

Entrance::Entrance(asio::io_context& network, const ServerSettings& settings, int port)
    : network(network),
      keepsRunning(network.get_executor()),
      acceptor(Listen(network, settings.address, port)),
      proxy(ReadAddress(settings.proxy)) {}

Entrance::~Entrance() {
  closed = true;
  shutdown(acceptor.native_handle(), SHUT_RDWR);  // wakes the thread
  if (thread.joinable()) thread.join();
  for (const auto& [address, callers] : crowds)
    for (const pollfd& caller : callers) close(caller.fd);
  for (const auto& [called, line] : inside) close(line);
}

int Entrance::Port() const { return acceptor.local_endpoint().port(); }

void Entrance::Open(std::function<void(tcp::socket)> whoTakes) {
  taker = std::move(whoTakes);
  thread = std::thread([this] {
    while (!closed) TakeCall();
  });
}

void Entrance::TakeCall() {
  constexpr int pace = 3;  // milliseconds
  pollfd door{acceptor.native_handle(), POLLIN, 0};
  poll(&door, 1, crowds.empty() ? -1 : pace);
  if (const auto now = Clock::now(); !crowds.empty() && now >= nextOfCrowds) {
    LetInOneOfCrowds();
    nextOfCrowds = now + std::chrono::milliseconds(pace);
  }
  if (!door.revents) return;
  tcp::endpoint from;
  socklen_t size = socklen_t(from.capacity());
  const int line = accept4(door.fd, from.data(), &size, SOCK_CLOEXEC);
  if (line < 0) {
    if (closed || errno == EINTR || errno == ECONNABORTED) return;
    // Out of file handles, most likely: some come free soon.
    LogWarning(std::string("Server: can't take a caller: ") + strerror(errno));
    return std::this_thread::sleep_for(std::chrono::milliseconds(200));
  }
  const auto caller = Unmapped(from.address());
  if (caller == proxy) return LetIn(line, 0);
  const auto address = calls->Of(CallerOf(caller));
  address->Add(1);
  if (address->Taken() > mostCalls) WaitOutside(line, address);
  else LetIn(line, address->Taken());
}

void Entrance::WaitOutside(int line, const std::shared_ptr<Share>& address) {
  crowds[address].push_back({line, POLLRDHUP, 0});
  if (++outside <= MostWaiting) return;
  auto& largest = std::ranges::max_element(crowds, {}, [](auto& crowd) { return crowd.second.size(); })->second;
  close(largest.front().fd);
  largest.erase(largest.begin());
  outside--;
}

// Who has sent more than the system keeps and then hung up looks as if he were still there. To find that out of
// thousands takes long, so it is remembered: `poll` is asked for nothing of his any more.
static bool MayBeGone(pollfd& caller) {
  constexpr int nearlyAll = KeptUnread * 4 / 3;  // it keeps half as much again
  int unread = 0;
  if (caller.events != 0 && ioctl(caller.fd, FIONREAD, &unread) == 0 && unread > nearlyAll) caller.events = 0;
  return caller.events == 0;
}

void Entrance::LetInOneOfCrowds() {
  for (auto& [address, callers] : crowds) {
    poll(callers.data(), callers.size(), 0);
    outside -= std::erase_if(callers, [](const pollfd& caller) { return caller.revents && (close(caller.fd), true); });
  }
  std::erase_if(crowds, [](auto& crowd) { return crowd.second.empty(); });
  if (crowds.empty()) return;
  auto next = crowds.upper_bound(lastCrowd);
  if (next == crowds.end()) next = crowds.begin();
  lastCrowd = next->first;
  auto& callers = next->second;
  auto first = std::ranges::find_if_not(callers, MayBeGone);
  if (first == callers.end()) first = callers.begin();
  LetIn(first->fd, lastCrowd->Taken());
  callers.erase(first);
  outside--;
}

void Entrance::LetIn(int line, double called) {
  std::lock_guard lock(mutex);
  if (inside.empty()) asio::post(network, [this] { HandOverNext(); });
  inside.emplace(called, line);
  if (inside.size() <= MostWaiting) return;
  close(std::prev(inside.end())->second);
  inside.erase(std::prev(inside.end()));
}

void Entrance::HandOverNext() {
  int line;
  {
    std::lock_guard lock(mutex);
    line = inside.extract(inside.begin()).mapped();
    if (!inside.empty()) asio::post(network, [this] { HandOverNext(); });
  }
  if (HasHungUp(line)) close(line);
  else taker(tcp::socket(network, acceptor.local_endpoint().protocol(), line));
}

asio::ip::address AddressOf(const tcp::socket& socket) {
  boost::system::error_code gone;
  return Unmapped(socket.remote_endpoint(gone).address());
}

static std::string FirstBytes(const asio::ip::address& address, int count) {
  if (address.is_v4()) return address.to_string();
  auto bytes = address.to_v6().to_bytes();
  std::fill(bytes.begin() + count, bytes.end(), 0);
  return asio::ip::address_v6(bytes).to_string();
}

std::string CallerOf(const asio::ip::address& address) { return FirstBytes(address, 7); }

std::string NetworkOf(const std::string& caller) {
  const auto address = ReadAddress(caller);
  return address ? FirstBytes(*address, 6) : caller;
}

std::string CallerOf(const tcp::socket& socket) { return CallerOf(AddressOf(socket)); }

std::optional<asio::ip::address> ReadAddress(std::string text) {
  if (text.starts_with('[')) text = text.substr(1, text.find(']') - 1);
  else if (std::ranges::count(text, ':') == 1) text.resize(text.find(':'));
  boost::system::error_code none;
  auto address = asio::ip::make_address(text, none);
  return none ? std::nullopt : std::optional(Unmapped(address));
}

}  // namespace Backend
