// A small stand-in for the partner platform. Whoever signs in there has a purse of gems. The two players of a match put
// theirs into the match's pool, where they stand from the moment a player answers for them: the winner gets most of it,
// and after a draw each gets back what was his. Who has won is for `Rooms` to say. Safe to use from any thread.
#pragma once
#include <memory>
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
  Partner(Database& database, const Rooms& rooms);

  // For the owner of a purse: an account's id. These refuse with what to tell the player.
  Json Profile(const std::string& owner);
  Json Join(const std::string& owner, int pool);
  Json AddGems(const std::string& owner, int pool, int amount);

  // For the game server.
  int PoolOf(const Room& room);  // of its battle: a rematch gets one of its own
  int64_t TakeBet(const Room& room, const std::string& player, int poolUser);  // `player` answers for this stake
  void EndPool(int64_t pool, const std::string& winner);                       // "": nobody has won. Doesn't wait

private:
  Database& database;
  const Rooms& rooms;
  const std::shared_ptr<struct Till> till;  // outlives this in what the database has yet to do
};

void TakeBackStakes(Sqlite& write, const std::string& owner);  // for which no player has answered yet

WebApi PartnerApi(Accounts& accounts, Partner& partner);
Json PartnerConfig(const std::string& address);  // what games read from afar to find all this

}  // namespace Backend
