// Matches of leagues. The first two accounts that begin a fight under a match's number own it: what others say of it
// changes nothing, and neither of the two can take it along to somebody else, unless the other one went in the middle
// of the fight. Each says before it for which of the league's players he speaks: nobody can lose in another one's name.
#pragma once
#include "server/record.h"

namespace Backend {

struct Contestant {
  std::string account, player;  // the league's name for him; "": his game hasn't told
};
void ClaimMatch(Sqlite& database, const std::string& match, const Contestant& host, const Contestant& guest);

// In the middle of their fight: from now on he has no say in whom the other one plays there.
void LeaveMatch(Sqlite& database, const std::string& match, const std::string& whoLeft, const std::string& whom);

// As the umpire has seen it.
void LoseMatch(Sqlite& database, const std::string& match, const std::string& whoLost, const std::string& against);

void CheckLeagueResult(const Json& result);
std::string OpponentIn(Sqlite& database, const std::string& match, const std::string& account);  // "": it isn't his
std::string PlayerOf(Sqlite& database, const std::string& match, const std::string& account);    // "": he hasn't said

// For this player, as games tell it: what his room says, as long as the server remembers that. Who has lost is known
// for longer.
std::string OutcomeSeen(Sqlite& database, const std::string& match, const std::string& account,
                        const std::string& inRoom);

// First: the other one of the two hasn't told his yet. Agreed: he has, and they fit. Known: it was told before. `seen`
// is the outcome for this player by the umpire, as games tell it; "" where nobody followed the match. It outweighs
// theirs.
enum class LeagueWord { First, Agreed, Disputed, Known };
LeagueWord TakeLeagueResult(Sqlite& database, const std::string& match, const std::string& account, const Json& result,
                            const std::string& seen);

}  // namespace Backend
