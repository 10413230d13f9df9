// Matches of leagues. The first two accounts that play under a match's number own it: what others say of it changes
// nothing.
#pragma once
#include "server/record.h"

namespace Backend {

struct Room;

void ClaimMatch(Sqlite& database, const Room& room);  // these two play; told each minute

void CheckLeagueResult(const Json& result);
// Gives whether this is an owner's word, and fits what the other one told.
bool TakeLeagueResult(Sqlite& database, const std::string& match, const std::string& account, const Json& result);

}  // namespace Backend
