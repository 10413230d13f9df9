// What the next lobby does when it opens. The lobby's scene is reloaded after each match and each search without a
// result, and only these values remain. The closing lobby, or a menu that opens the lobby, sets them.
#pragma once
#include <string>

struct PublicSearch {           // continues when the lobby is reloaded
  bool anySkill = false;        // the player has chosen opponents of any skill
  bool acceptsAnybody = false;  // until the next battle, the player accepts opponents of any skill, and bots
  bool keepsFighter = false;    // after the button AGAIN: the player keeps the last fighter without being asked
  float secondsToBot = 0;       // seconds until a bot joins; 0: no countdown

  bool TakesAnySkill() const { return anySkill || acceptsAnybody; }
};

struct NextLobby {
  enum class Task {
    WaitForPlayer,
    OfferSearch,  // opens the page on which the player can search for a ranked match
    Search,       // searches at once, or reopens the private match
  };
  Task task = Task::WaitForPlayer;
  PublicSearch search;

  int interruptedMatches = 0;     // consecutive matches that ended early because the opponent left
  std::string privateRoomNumber;  // of the player's own private match; reused, because a friend may have it already
  std::string joinedRoomNumber;   // of the private match that the player joined last; its host may reconnect
};
