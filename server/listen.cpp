#include "server/listen.h"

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

// Sizes of the system's receive and send buffers of each connection, in bytes; the system doubles them. By default they
// grow to megabytes, and thousands of waiting connections would use up all memory.
constexpr int ReceiveBufferSize = 16 << 10, SendBufferSize = 64 << 10;

// A server that listens on IPv6 sees IPv4 clients under IPv4-mapped addresses.
static asio::ip::address Unmapped(const asio::ip::address& address) {
  return address.is_v6() && address.to_v6().is_v4_mapped() ? address.to_v6().to_v4() : address;
}

static tcp::acceptor Listen(asio::io_context& network, const std::string& address, int port) {
  try {
    const tcp::endpoint here(asio::ip::make_address(address), uint16_t(port));
    tcp::acceptor acceptor(network, here.protocol());
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    acceptor.set_option(tcp::no_delay(true));  // accepted connections inherit these options
    acceptor.set_option(asio::socket_base::send_buffer_size(SendBufferSize));
    acceptor.set_option(asio::socket_base::receive_buffer_size(ReceiveBufferSize));
    acceptor.bind(here);
    acceptor.listen();
    return acceptor;
  } catch (const std::exception& error) {
    throw std::runtime_error("Can't listen at " + address + ":" + std::to_string(port) + ": " + error.what());
  }
}

ConnectionAcceptor::ConnectionAcceptor(asio::io_context& network, const ServerSettings& settings, int port)
    : network(network),
      keepsRunning(network.get_executor()),
      acceptor(Listen(network, settings.address, port)),
      proxy(ReadAddress(settings.proxy)) {}

ConnectionAcceptor::~ConnectionAcceptor() {
  closed = true;
  shutdown(acceptor.native_handle(), SHUT_RDWR);  // wakes the thread
  if (thread.joinable()) thread.join();
  for (const auto& [connected, socket] : waiting) close(socket);
}

int ConnectionAcceptor::Port() const { return acceptor.local_endpoint().port(); }

void ConnectionAcceptor::Start(std::function<void(tcp::socket)> whenConnected) {
  onConnected = std::move(whenConnected);
  thread = std::thread([this] {
    while (!closed) Accept();
  });
}

void ConnectionAcceptor::Accept() {
  tcp::endpoint from;
  socklen_t size = socklen_t(from.capacity());
  const int socket = accept4(acceptor.native_handle(), from.data(), &size, SOCK_CLOEXEC);
  if (socket < 0) {
    if (closed || errno == EINTR || errno == ECONNABORTED) return;
    // Probably out of file descriptors: wait a moment, until other connections are closed.
    LogWarning(std::string("Server: can't accept a connection: ") + strerror(errno));
    return std::this_thread::sleep_for(std::chrono::milliseconds(200));
  }
  const auto address = Unmapped(from.address());
  if (address == proxy) return Queue(socket, 0);
  const auto recent = recentConnections.Of(CallerOf(address));
  recent->Add(1);
  Queue(socket, recent->Amount());
}

void ConnectionAcceptor::Queue(int socket, double connected) {
  std::lock_guard lock(mutex);
  if (waiting.empty()) asio::post(network, [this] { HandOverNext(); });
  waiting.emplace(connected, socket);
  if (waiting.size() <= MostWaiting) return;
  close(std::prev(waiting.end())->second);
  waiting.erase(std::prev(waiting.end()));
}

void ConnectionAcceptor::HandOverNext() {
  int socket;
  {
    std::lock_guard lock(mutex);
    socket = waiting.extract(waiting.begin()).mapped();
    if (!waiting.empty()) asio::post(network, [this] { HandOverNext(); });
  }
  onConnected(tcp::socket(network, acceptor.local_endpoint().protocol(), socket));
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
