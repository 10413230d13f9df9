// The server, whole: accounts, records, rooms and links. It runs from its construction to its destruction, on threads
// of its own; any program can hold one. The game does when it is told of no other. All behind this header lives in the
// namespace Backend, so that no name of the server meets one of the game.
//
// In the order in which a call meets them:
//   listen, web_server                        it comes in at a port, and its answer goes out
//   waiters, shares, turns, workers, held     who is next, on which thread, and what all may hold together
//   web, *_routes, game_api                   who answers which call; api.md has them all
//   allowance, repeats                        how often somebody may do a thing, and what he says twice
//   accounts, secrets                         who he is
//   record, boards, league, partner, reports  what is kept of him, of his wins and his gems
//   database, sqlite, salvage                 the file in which that lies
// And while two play:
//   game_links, talk_turns                    what each says to the other
//   rooms, spoilsports                        who meets whom
//   watched_match, two_lines, stakes          how far their match is, who wins, and who pays when it breaks off
//
// A `caller` is an address as limits count it, a `network` the larger one around it: see listen.h. A `player` is known
// to others, and in all rooms, by his account's id; the account's name, often an e-mail address, is only his.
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
