// Accepts connections at a port. They are accepted on a thread of their own and handed to the network thread one by
// one, those of addresses that connected least first: in the system's accept queue thousands of one client's would come
// before everybody else's.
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

class Entrance {
public:
  // Opens the port. `network` has stopped before this is destroyed.
  Entrance(boost::asio::io_context& network, const ServerSettings& settings, int port);
  ~Entrance();
  int Port() const;
  void Open(std::function<void(boost::asio::ip::tcp::socket)> onConnected);  // called on the network thread

  RecentUses connects;  // how often each address connected lately

private:
  static constexpr size_t MostWaiting = 2000;
  void Accept();
  void Queue(int socket, double connected);
  void HandOverNext();

  boost::asio::io_context& network;
  const boost::asio::executor_work_guard<boost::asio::io_context::executor_type> keepsRunning;
  boost::asio::ip::tcp::acceptor acceptor;
  const std::optional<boost::asio::ip::address> proxy;  // connects for everybody
  std::function<void(boost::asio::ip::tcp::socket)> onConnected;
  std::mutex mutex;                    // guards the next
  std::multimap<double, int> waiting;  // accepted sockets, by how often their address connected lately
  std::atomic<bool> closed = false;
  std::thread thread;
};

// The caller's, in its older form wherever it has one.
boost::asio::ip::address AddressOf(const boost::asio::ip::tcp::socket& socket);

// Whose limits count: an address, or for IPv6 the network that one household has.
std::string CallerOf(const boost::asio::ip::address& address);
std::string CallerOf(const boost::asio::ip::tcp::socket& socket);

// The same for what can be had by the hundred: one subscriber may have 256 such networks.
std::string NetworkOf(const std::string& caller);

// As proxies write them: "10.0.0.7", "10.0.0.7:4711", "2001:db8::7", "[2001:db8::7]:4711". None: it is no address.
std::optional<boost::asio::ip::address> ReadAddress(std::string text);

}  // namespace Backend
