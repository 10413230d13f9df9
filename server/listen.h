// Accepts connections at a port, on a thread of its own, and hands them to the network thread one by one. Addresses
// with the fewest recent connections go first: in the system's accept queue, others would wait behind the thousands of
// connections that one client can open.
#pragma once
#include <atomic>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "server/recent_use.h"

struct ServerSettings;

namespace Backend {

class ConnectionAcceptor {
public:
  // Opens the port. Stop `network` before destroying this.
  ConnectionAcceptor(boost::asio::io_context& network, const ServerSettings& settings, int port);
  ~ConnectionAcceptor();
  int Port() const;
  // Passes each accepted connection to `onConnected`, on the network thread.
  void Start(std::function<void(boost::asio::ip::tcp::socket)> onConnected);

  RecentUses recentConnections;  // how often each address connected lately

private:
  static constexpr size_t MostWaiting = 2000;
  void Accept();
  void Queue(int socket, double connected);
  void HandOverNext();

  boost::asio::io_context& network;
  const boost::asio::executor_work_guard<boost::asio::io_context::executor_type> keepsRunning;
  boost::asio::ip::tcp::acceptor acceptor;
  const std::optional<boost::asio::ip::address> proxy;  // a reverse proxy, which connects for all its clients
  std::function<void(boost::asio::ip::tcp::socket)> onConnected;
  std::mutex mutex;                    // guards `waiting`
  std::multimap<double, int> waiting;  // accepted sockets, by how often their address connected lately
  std::atomic<bool> closed = false;
  std::thread thread;
};

// The client's address, as IPv4 if it is IPv4-mapped.
boost::asio::ip::address AddressOf(const boost::asio::ip::tcp::socket& socket);

// The address for which limits count: for IPv6, the network of one household (/56).
std::string CallerOf(const boost::asio::ip::address& address);
std::string CallerOf(const boost::asio::ip::tcp::socket& socket);

// For IPv6, the larger network around a caller's address (/48). It is for limits that one person could get around with
// many addresses: a single subscriber may have 256 networks of the size of a household.
std::string NetworkOf(const std::string& caller);

// Reads an address as proxies write it: "10.0.0.7", "10.0.0.7:4711", "2001:db8::7", "[2001:db8::7]:4711".
// Returns nothing if it is invalid.
std::optional<boost::asio::ip::address> ReadAddress(std::string text);

}  // namespace Backend
