#include "server/league.h"

#include <ctime>

#include "server/accounts.h"
#include "server/refusal.h"
#include "server/secrets.h"
#include "server/web.h"

namespace Backend {

namespace {

// Friends use up numbers too: theirs, of which nobody tells a result, are free again the next day.
constexpr int64_t Day = 24 * 60, UntoldFor = Day, ToldFor = 365 * Day;  // minutes
constexpr int64_t MostOwned = 1000;  // matches that one account brings; a friend of his may bring more

int64_t ThisMinute() { return time(nullptr) / 60; }

std::string KeyOf(const std::string& match) { return match.size() <= 100 ? match : Secrets::Fingerprint(match); }

void ForgetOldMatches(Sqlite& database) {
  for (const char* sql : {"DELETE FROM league WHERE room IN (SELECT match FROM claim WHERE ends < ? LIMIT 100)",
                          "DELETE FROM claim WHERE match IN (SELECT match FROM claim WHERE ends < ? LIMIT 100)"})
    database.Do(sql, ThisMinute());
}

}  // namespace

void ClaimMatch(Sqlite& database, const std::string& match, const std::string& host, const std::string& guest) {
  ForgetOldMatches(database);
  if (database.Do(
          "UPDATE claim SET ends = max(ends, ?2) WHERE match = ?1 AND ?3 IN (one, other) AND ?4 IN (one, other)",
          KeyOf(match), ThisMinute() + UntoldFor, host, guest)) {
    database.Do("UPDATE league SET outcome = NULL WHERE room = ?", KeyOf(match));  // a rematch
    return;
  }
  for (bool guests : {false, true}) {  // who has used up his own must not keep the other one from owning it
    const std::string &one = guests ? guest : host, &other = guests ? host : guest;
    if (database.Do("INSERT OR IGNORE INTO claim(match, one, other, ends, told) SELECT ?1, ?2, ?3, ?4, 0"
                    " WHERE (SELECT count(*) FROM claim WHERE one = ?2) < ?5",
                    KeyOf(match), one, other, ThisMinute() + UntoldFor, MostOwned))
      return;
  }
}

void CheckLeagueResult(const Json& result) {
  constexpr size_t longest = 2000;
  std::string outcome = TextOf(result, "matchOutcome");
  auto statistics = result.find("matchStatistics");
  bool known = outcome == "win" || outcome == "lose" || outcome == "draw" || outcome == "na";
  if (!known || statistics == result.end() || !statistics->is_object() || !statistics->contains("gameTime") ||
      !(*statistics)["gameTime"].is_number() || result.dump().size() > longest)
    throw Refusal(400, "This is no result of a league match.");
  IntegerOf(*statistics, "score");
}

std::string OpponentIn(Sqlite& database, const std::string& match, const std::string& account) {
  auto owners = database.Ask("SELECT iif(one = ?2, other, one) FROM claim WHERE match = ?1 AND ?2 IN (one, other)",
                             KeyOf(match), account);
  return owners.Next() ? owners.Text(0) : "";
}

LeagueWord TakeLeagueResult(Sqlite& database, const std::string& match, const std::string& account, const Json& result,
                            const std::string& seen) {
  const std::string player = TextOf(result, "playerId"), outcome = TextOf(result, "matchOutcome"),
                    whole = result.dump(), key = KeyOf(match);
  const std::string theirs = outcome == "win" ? "lose" : outcome == "lose" ? "win" : outcome;
  const std::string opponent = OpponentIn(database, match, account);
  if (opponent.empty()) return LeagueWord::Disputed;
  if (database.Ask("SELECT 1 FROM league WHERE room = ? AND account = ? AND last = ?", key, account, whole).Next())
    return LeagueWord::Known;
  // An account speaks for one of the league's players in a match.
  database.Do("INSERT OR IGNORE INTO league(room, account, player) VALUES(?, ?, ?)", key, account, player);
  if (!database.Do("UPDATE league SET last = ? WHERE room = ? AND account = ? AND player = ?", whole, key, account,
                   player))
    throw Refusal(403, "This is another player's result.");
  const bool goesOn = seen == "na", givesUp = goesOn && outcome == "lose";
  if (!seen.empty() && outcome != seen && !givesUp) return LeagueWord::Disputed;
  if (!database.Do("UPDATE league SET outcome = ? WHERE room = ? AND account = ? AND outcome IS NULL", outcome, key,
                   account))
    return LeagueWord::Disputed;  // of this battle he has told another
  database.Do("UPDATE claim SET told = 1, ends = ? WHERE match = ?", ThisMinute() + ToldFor, key);
  auto other =
      database.Ask("SELECT player, ifnull(outcome, '') FROM league WHERE room = ? AND account = ?", key, opponent);
  if (!other.Next()) return LeagueWord::First;
  if (other.Text(0) == player) return LeagueWord::Disputed;
  if (other.Text(1) == theirs) return LeagueWord::Agreed;
  const bool sawEnd = !seen.empty() && !goesOn;
  return other.Text(1).empty() || sawEnd ? LeagueWord::First : LeagueWord::Disputed;
}

}  // namespace Backend
