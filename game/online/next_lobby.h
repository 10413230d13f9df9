// What the next lobby does when it opens. The lobby's scene is reloaded after each match and each search without a
// result, and only these values remain. The closing lobby, or a menu that opens the lobby, sets them.
#pragma once
#include <string>

struct PublicSearch {           // may continue over several lobbies
  bool anySkill = false;        // the player's setting
  bool acceptsAnybody = false;  // until the next battle: opponents of any skill, and bots
  bool keepsFighter = false;    // after the button AGAIN: the player keeps the last fighter without being asked
  float secondsToBot = 0;       // seconds until a bot joins; 0: no countdown

  bool TakesAnySkill() const { return anySkill || acceptsAnybody; }
};

struct NextLobby {
  enum class Task {
    WaitForPlayer,
    OfferSearch,  // the player stopped a search: show its page
    Search,       // search at once, or reopen the private match
  };
  Task task = Task::WaitForPlayer;
  PublicSearch search;

  int interruptedMatches = 0;     // consecutive matches that ended early because the opponent left
  std::string privateRoomNumber;  // of the player's private match; kept, as a friend may have it already
  std::string joinedRoomNumber;   // the last private match that the player joined; its host may reconnect
};
