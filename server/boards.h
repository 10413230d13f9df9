// The leaderboards there are, and what may stand on them. A player says which fighter has how many points; name,
// country and region are those of the player's own record, and of his points those count that he has won here.
#pragma once
#include <optional>
#include <string>

#include "server/record.h"

namespace Backend {

struct Account;

struct BoardEntry {
  std::string kind, board;  // "BP"; a fighter or "ALL"
  int64_t score = 0;
  std::string fighter, rank;
};

// None when the path is not the player's own place on a leaderboard.
std::optional<BoardEntry> ReadBoardEntry(const Account& player, const std::string& path, const Json& value);

// On the board of the world and on that of the player's region.
void PutOnBoards(Sqlite& database, const Account& player, const BoardEntry& entry, bool trusted);

// A match whose end nobody contradicted, or one against the winner's own computer.
void CountWin(Sqlite& database, const std::string& winner, const std::string& loser, int64_t minute);

// For the operator: takes a player off all boards and lets nothing more of his on them, or lets it again.
void BarFromBoards(Sqlite& database, const std::string& player, bool barred);

}  // namespace Backend
