// A room in which two players meet: who is there, and how far their match is.
#pragma once
#include <array>
#include <chrono>
#include <string>

#include "server/accounts.h"
#include "server/stakes.h"
#include "server/two_lines.h"
#include "server/watched_match.h"

namespace Backend {

struct Room {
  std::string id, host, guest;
  std::string lobby;  // the host's session
  bool met = false;   // two are or were in it, and it is offered to nobody
  int security = 0;   // not 0: joining it takes the key
  std::string key;
  std::string extraData;                // the host's words about the room; the players' games read them
  std::string version;                  // of the host's game: one with other rules makes nothing of his guest
  std::string number;                   // of a private room: only who names it is told of the room
  std::string hostPlayer, guestPlayer;  // who they are in a league, where they play for one
  int bet = 0;
  Stakes stakes;
  bool toldEnd = false;                            // against a computer
  std::chrono::steady_clock::time_point battleAt;  // that `onBattle` was told of
  WatchedMatch match;
  TwoLines lines;
  size_t order = 0, place = 0;  // of its creation; among those that wait for a guest

  bool IsPublic() const { return number.empty(); }
  bool IsForFriend() const { return !IsPublic() && hostPlayer.empty(); }  // else both come for a league's match
  bool HoldsTwo() const { return !guest.empty() && !IsComputer(guest); }  // who play each other
  // Both have begun to deal with each other. Before that nobody can lose anything.
  bool HaveMet() const {
    return IsComputer(guest) || (HoldsTwo() && match.HasGreeted(false) && match.HasGreeted(true));
  }
  // The fight: who went in the middle of it, or gave in with many rings left; "": nobody.
  std::string WhoBrokeOff(const std::string& leaver) const {
    if (!match.FightBegan() || !match.IsOver()) return match.FightBegan() ? leaver : "";
    return !match.WasGivenUp() ? "" : match.OutcomeFor(false) == "lose" ? host : guest;
  }
  std::string Name(Side side) const { return side == Side::Nobody ? "" : side == Side::Host ? host : guest; }
  const std::string& Other(const std::string& player) const { return host == player ? guest : host; }
};

}  // namespace Backend
