#include "server/listen.h"

#include <poll.h>

#include <boost/asio/io_context.hpp>
#include <stdexcept>

#include "engine/core/log.h"

namespace Backend {

namespace asio = boost::asio;
using asio::ip::tcp;

// Bytes on their way to and from each caller. By itself the system keeps megabytes for those who don't read, until it
// has no memory left for anybody's.
constexpr int KeptBySystem = 64 << 10;

tcp::acceptor Listen(asio::io_context& network, const std::string& address, int port) {
  try {
    tcp::acceptor acceptor(network, tcp::endpoint(asio::ip::make_address(address), uint16_t(port)));
    acceptor.non_blocking(true);
    return acceptor;
  } catch (const std::exception& error) {
    throw std::runtime_error("Can't listen at " + address + ":" + std::to_string(port) + ": " + error.what());
  }
}

bool HasHungUp(tcp::socket& socket) {
  pollfd line{socket.native_handle(), POLLRDHUP, 0};
  return poll(&line, 1, 0) != 0;
}

static void TakeOne(tcp::socket socket, const std::function<void(tcp::socket)>& take) {
  if (HasHungUp(socket)) return;
  boost::system::error_code gone;
  socket.set_option(tcp::no_delay(true), gone);
  socket.set_option(asio::socket_base::send_buffer_size(KeptBySystem), gone);
  socket.set_option(asio::socket_base::receive_buffer_size(KeptBySystem), gone);
  take(std::move(socket));
}

void AcceptAll(tcp::acceptor& acceptor, std::function<void(tcp::socket)> take) {
  acceptor.async_accept(
      [&acceptor, take = std::move(take)](boost::system::error_code error, tcp::socket socket) mutable {
        if (error == asio::error::operation_aborted) return;
        constexpr int atOnce = 100;  // else whoever calls stands behind all who have called and hung up
        for (int taken = 0; !error && taken < atOnce; taken++) {
          TakeOne(std::move(socket), take);
          socket = acceptor.accept(error);
        }
        if (!error) TakeOne(std::move(socket), take);
        if (!error || error == asio::error::would_block) return AcceptAll(acceptor, std::move(take));
        // Out of file handles, most likely: some come free soon.
        LogWarning("Server: can't take a caller: " + error.message());
        auto later = std::make_shared<asio::steady_timer>(acceptor.get_executor(), std::chrono::milliseconds(200));
        later->async_wait([later, &acceptor, take = std::move(take)](boost::system::error_code ended) mutable {
          if (!ended) AcceptAll(acceptor, std::move(take));
        });
      });
}

// A server that listens at both kinds sees the older one inside the newer.
static asio::ip::address Unmapped(const asio::ip::address& address) {
  return address.is_v6() && address.to_v6().is_v4_mapped() ? address.to_v6().to_v4() : address;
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
