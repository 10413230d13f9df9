// Matches of leagues. The first two accounts that play under a match's number and agree on the result own it: what
// others say of it changes nothing.
#pragma once
#include "server/record.h"

namespace Backend {

struct Room;

void ClaimMatch(Sqlite& database, const Room& room);  // these two play; told each minute

void CheckLeagueResult(const Json& result);
bool OwnsMatch(Sqlite& database, const std::string& match, const std::string& account);  // or is about to

// First: the other one of the two hasn't told his yet. Agreed: he has, and they fit. Known: it was told before.
enum class LeagueWord { First, Agreed, Disputed, Known };
LeagueWord TakeLeagueResult(Sqlite& database, const std::string& match, const std::string& account, const Json& result);

}  // namespace Backend
