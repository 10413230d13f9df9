// The game links: players connect, show the key that their login gave them, and then talk to the other player of
// their room. Who speaks is known from the connection, never from what a message says about its sender. Players have a
// thread that nobody else uses: strangers and web calls, however many, never stand before a match.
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
  // `relay` runs on the players' thread, and ends after `network`, on which they show their keys.
  GameLinks(boost::asio::io_context& network, boost::asio::io_context& relay, Workers& workers, Accounts& accounts,
            Rooms& rooms, ConnectionMemoryLimit& held, const ServerSettings& settings);
  ~GameLinks();
  int Port() const;
  void Start();
  void CheckSession(const std::string& player);  // ends the player's link when its login has ended. From any thread

private:
  std::shared_ptr<struct LinkDoor> door;
  std::unique_ptr<class Entrance> entrance;
};

}  // namespace Backend
