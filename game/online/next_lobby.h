// What the next lobby does when it opens. A lobby's scene is loaded again after each match, and after each search that
// came to nothing; only this outlives it. Whoever closes a lobby or leads into one writes it, and the lobby that opens
// takes it over.
#pragma once
#include <string>

struct PublicSearch {           // for an opponent; it may go on over several lobbies
  bool anySkill = false;        // as the player has set the switch
  bool acceptsAnybody = false;  // until the next battle: of any skill, and a computer too
  bool keepsFighter = false;    // after AGAIN: the player takes the last fighter without being asked
  float secondsToBot = 0;       // until a bot takes the opponent's place; 0 before the search and after it

  bool TakesAnySkill() const { return anySkill || acceptsAnybody; }
};

struct NextLobby {
  enum class Task {
    WaitForPlayer,
    OfferSearch,  // the player stopped one: show the page where it began
    Search,       // at once, as `search` says; or open the private match again
  };
  Task task = Task::WaitForPlayer;
  PublicSearch search;

  int spoiledMatches = 0;     // in a row, by opponents who left
  std::string numberTold;     // of the player's private match: a friend may know it
  std::string friendsNumber;  // the last one that led to somebody, who may reconnect
};
