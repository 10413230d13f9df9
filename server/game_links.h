// The game links: TCP connections that relay messages between the two players of a room. A client first sends the key
// from its login. From then on the sender of each message is known by the connection, whatever the message claims.
// Links with a valid key are all handled on one separate thread, so that web calls and other connections never delay a
// match.
#pragma once
#include <memory>
#include <string>

namespace boost::asio {
class io_context;
}

struct ServerSettings;

namespace Backend {

class Accounts;
class ConnectionMemoryLimit;
class Rooms;
struct Workers;

class GameLinks {
public:
  // `network` handles connections until they have sent a valid key, `relay` from then on. `relay` outlives `network`.
  GameLinks(boost::asio::io_context& network, boost::asio::io_context& relay, Workers& workers, Accounts& accounts,
            Rooms& rooms, ConnectionMemoryLimit& memoryLimit, const ServerSettings& settings);
  ~GameLinks();
  int Port() const;
  void Start();
  void CheckSession(const std::string& player);  // closes the player's link if its session has ended; thread-safe

private:
  std::shared_ptr<struct PendingLinks> pendingLinks;
  std::unique_ptr<class ConnectionAcceptor> acceptor;
};

}  // namespace Backend
