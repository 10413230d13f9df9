// What the server reads along while the two players of a room talk: when a battle stands, what is left in their rings,
// who wins. Games say so when a battle stands, tell their own rings every two seconds, and with the end that they see.
#pragma once
#include <array>
#include <chrono>
#include <memory>
#include <string>

#include "server/match_log.h"

namespace Backend {

struct RingsTold {   // by a player of his own side
  int bubbles = -1;  // none yet
  int shotAt = 0;    // since, by the other one
  bool acted = false, sawEnd = false;
};

class WatchedMatch {
public:
  using Time = std::chrono::steady_clock::time_point;
  enum class News { None, BattleStands, HostWon, GuestWon };

  // Of a match for gems all counts, and what both do is logged; of others only what may begin or end a battle.
  News Hear(bool byGuest, const std::string& text, bool forGems, Time now);
  void ForgetDealt();  // another guest has come

  bool Fought() const { return fought; }  // a battle has stood on both sides
  bool TimeUp() const { return timeUp; }  // it had passed when somebody saw the end
  const RingsTold& Rings(bool ofGuest) const { return rings[ofGuest]; }
  const MatchLog* Log() const { return log.get(); }  // of this battle

private:
  void Begin(bool forGems, Time now);
  News Decide();

  // Host's and guest's.
  std::array<bool, 2> dealt{};  // the next battle stands
  std::array<RingsTold, 2> rings;
  std::array<std::string, 2> fighters, firstBubbles;  // their words about them

  bool fought = false, timeUp = false;
  bool decided = false;  // both saw the end
  Time since;            // the battle stands
  int secondsTold = 0;   // by the host, for the next battle
  int seconds = 0;       // that this battle lasts; none: it has no end
  std::shared_ptr<MatchLog> log;
};

}  // namespace Backend
