// A small stand-in for the partner platform. Whoever signs in there has a purse of gems. The two players of a match put
// theirs into the match's pool: the winner gets most of it, and after a draw each gets back what was his.
// Safe to use from any thread.
#pragma once
#include <array>
#include <optional>
#include <string>

#include "server/web.h"

namespace Backend {

class Accounts;
class Database;
class Rooms;
class Sqlite;
struct Room;

constexpr const char* PartnerAppLink = "vorlank://play/ZORP/Auth";  // opens the game, with the answer of a login

class Partner {
public:
  Partner(Database& database, const Rooms& rooms) : database(database), rooms(rooms) {}

  // For the owner of a purse: an account's id. These refuse with what to tell the player.
  Json Profile(const std::string& owner);
  Json Join(const std::string& owner, int pool);
  Json AddGems(const std::string& owner, int pool, int amount);

  // For the game server.
  int PoolOf(const Room& room, const std::string& player);                  // of the match that `player` begins
  void TakeBet(const Room& room, const std::string& player, int poolUser);  // `player` answers for this stake
  // Of the match with this stake; 0: of the one that runs.
  void TakeResult(const Room& room, const std::string& player, const std::string& outcome, int poolUser);
  void GiveUp(const Room& room, const std::string& player);  // has left, perhaps in the middle of a match; doesn't wait

private:
  void EndPoolsOfOldRooms(Sqlite& write, const Room& room);

  Database& database;
  const Rooms& rooms;
};

WebApi PartnerApi(Accounts& accounts, Partner& partner);
Json PartnerConfig(const std::string& address);  // what games read from afar to find all this

}  // namespace Backend
