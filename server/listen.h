// A port at which everyone may call. A thread of its own takes all calls at once, since in the system's queue one
// caller's thousands would lie before everybody else. The network's thread then gets one after the other, first those
// of who has called least of late, and between two of them does what else there is to do. An address that calls very
// often is a crowd: its callers wait outside, and of all crowds only one caller is let in every few milliseconds. So a
// crowd holds up only its own, and who hangs up there holds up nobody.
#pragma once
#include <poll.h>

#include <atomic>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "server/shares.h"

struct ServerSettings;

namespace Backend {

class Entrance {
public:
  // Opens the port. `network` doesn't run any more when this ends.
  Entrance(boost::asio::io_context& network, const ServerSettings& settings, int port);
  ~Entrance();
  int Port() const;
  void Open(std::function<void(boost::asio::ip::tcp::socket)> whoTakes);  // which works on the network's thread

  const std::shared_ptr<Shares> calls = std::make_shared<Shares>();  // how often each address has called of late
  static constexpr double InVain = 20;  // so often, when it was hung up before it was answered
  double mostCalls = 400;               // of one address in ten seconds; with more it is a crowd. Set before it opens

private:
  using Clock = std::chrono::steady_clock;
  static constexpr size_t MostWaiting = 2000;
  void TakeCall();
  void WaitOutside(int line, const std::shared_ptr<Share>& address);
  void LetInOneOfCrowds();
  void LetIn(int line, double called);
  void HandOverNext();

  boost::asio::io_context& network;
  const boost::asio::executor_work_guard<boost::asio::io_context::executor_type> keepsRunning;
  boost::asio::ip::tcp::acceptor acceptor;
  const std::optional<boost::asio::ip::address> proxy;  // calls for everybody
  std::function<void(boost::asio::ip::tcp::socket)> taker;
  std::map<std::shared_ptr<Share>, std::vector<pollfd>> crowds;  // who waits outside, by address
  size_t outside = 0;                                            // of all crowds
  std::shared_ptr<Share> lastCrowd;                              // of which one was let in
  Clock::time_point nextOfCrowds;
  std::mutex mutex;                   // guards the next
  std::multimap<double, int> inside;  // who waits for the network's thread, by how often his address has called
  std::atomic<bool> closed = false;
  std::thread thread;
};

bool HasHungUp(int line);  // also when something of his is still unread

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
