#include "server/league.h"

#include "server/accounts.h"
#include "server/refusal.h"
#include "server/rooms.h"
#include "server/web.h"

namespace Backend {

// Friends use up numbers too, and strangers sit down in a room. So a match on whose result no two have agreed is open
// to others when nobody plays it any more. Who plays with somebody else by now has left the room before.
void ClaimMatch(Sqlite& database, const Room& room) {
  if (room.number.empty() || IsComputer(room.guest)) return;
  database.Do(
      "INSERT INTO claim VALUES(?, ?, ?, ?, ?, 0) ON CONFLICT DO UPDATE SET room = excluded.room, one = excluded.one,"
      " other = excluded.other, minute = excluded.minute"
      " WHERE NOT told AND (room = excluded.room OR minute < excluded.minute - 1"
      " OR one IN (excluded.one, excluded.other) OR other IN (excluded.one, excluded.other))",
      room.number, room.id, room.host, room.guest, room.played);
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

static std::string OpponentIn(Sqlite& database, const std::string& match, const std::string& account) {
  auto owners = database.Ask("SELECT iif(one = ?2, other, one) FROM claim WHERE match = ?1 AND ?2 IN (one, other)",
                             match, account);
  return owners.Next() ? owners.Text(0) : "";
}

bool OwnsMatch(Sqlite& database, const std::string& match, const std::string& account) {
  return !OpponentIn(database, match, account).empty();
}

LeagueWord TakeLeagueResult(Sqlite& database, const std::string& match, const std::string& account,
                            const Json& result) {
  const std::string player = TextOf(result, "playerId"), outcome = TextOf(result, "matchOutcome"),
                    whole = result.dump();
  const std::string theirs = outcome == "win" ? "lose" : outcome == "lose" ? "win" : outcome;
  const std::string opponent = OpponentIn(database, match, account);
  if (opponent.empty()) return LeagueWord::Disputed;
  if (database.Ask("SELECT 1 FROM league WHERE room = ? AND account = ? AND last = ?", match, account, whole).Next())
    return LeagueWord::Known;
  // An account speaks for one of the league's players in a match.
  database.Do("INSERT OR IGNORE INTO league(room, account, player) VALUES(?, ?, ?)", match, account, player);
  if (!database.Do(
          "UPDATE league SET outcome = ?, opponent = ?, last = ? WHERE room = ? AND account = ? AND player = ?",
          outcome, opponent, whole, match, account, player))
    throw Refusal(403, "This is another player's result.");
  bool agrees = true;
  {
    auto other = database.Ask("SELECT player, outcome FROM league WHERE room = ? AND account = ? AND opponent = ?",
                              match, opponent, account);
    if (!other.Next()) return LeagueWord::First;
    agrees = other.Text(0) != player && (other.Text(1).empty() || other.Text(1) == theirs);
    if (other.Text(1).empty()) return agrees ? LeagueWord::First : LeagueWord::Disputed;
  }
  database.Do("UPDATE league SET outcome = NULL WHERE room = ?", match);  // both have spoken: next comes a rematch
  if (!agrees) return LeagueWord::Disputed;
  database.Do("UPDATE claim SET told = 1 WHERE match = ?", match);
  return LeagueWord::Agreed;
}

}  // namespace Backend
