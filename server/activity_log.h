// Logs what an operator wants to know, one line each: who connects, which matches begin and how they end, and whose
// requests are refused. Players appear by the name that others see, never by an address or an account's name.
#pragma once
#include <string>
#include <vector>

#include "server/rate_limiter.h"
#include "server/web.h"

struct MatchEnd;

namespace Backend {

class Database;
struct Room;
struct Workers;

class ActivityLog {
public:
  ActivityLog(Database& database, Workers& workers) : database(database), workers(workers) {}

  void AddConnection(const std::string& player, bool isThere);
  void AddBattle(const Room& room);
  void AddEnd(const Room& room, const MatchEnd& end);
  WebApi LogRefusals(WebApi api);  // makes all routes log the requests that they refuse

private:
  using Names = std::vector<std::string>;
  // Logs `line`, with each "%" replaced by the name of the next of the `players`. `source` is the player or address
  // that caused the line, for the rate limit.
  void Add(const std::string& source, std::string line, Names players);
  std::string NameOf(const std::string& player);
  void AddRefusal(const Account& player, const WebRequest& request, const std::string& why);

  Database& database;
  Workers& workers;
  RateLimiter lines{30, TenMinutes};  // for each source: nobody can flood the log
  RateLimit all{3000, Hour};          // from all sources together
  int skipped = 0;
  std::mutex mutex;  // guards `all` and `skipped`
};

}  // namespace Backend
