// The server, whole: accounts, records, rooms and links. It runs from its construction to its destruction, on threads
// of its own; any program can hold one. The game does when it is told of no other. All behind this header lives in the
// namespace Backend, so that no name of the server meets one of the game.
#pragma once
#include <memory>

#include "server/settings.h"

class Server {
public:
  explicit Server(const ServerSettings& settings = {});  // throws when it can't start, and says why
  ~Server();                                             // what it has acknowledged is on the disk
  int WebPort() const;
  int GamePort() const;
  const std::string& MendedFile() const;     // damaged at this start, and mended from its last copy; "": none
  std::string ResetCode(std::string email);  // for the page /reset of the web side; throws why there is none

private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};
