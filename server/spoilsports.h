// Whom the server keeps from public rooms, and why: some only keep others from meeting anybody.
//
// When two part without a match, it was up to whoever was silent or later than any game is; else to the one who went,
// unless he had waited for the other. From then on two rules hold:
// - Up to whom it was three times in a row meets nobody for a minute: he joins no public room, and nobody is led to
//   his. Each further time it is a minute more, until a match comes about.
// - Two who parted so twice aren't led to each other for three minutes.
// Once is enough for who was there, and let no fight begin or was gone as soon as it had: that was no bad line.
//
// Rooms of which nothing comes take others' time, too: one that is gone as soon as it is on offer counts like such a
// meeting. Who has met a host that didn't answer isn't led to him again, nor for a minute to any other who waits for
// longer than games search.
#pragma once
#include <chrono>
#include <string>
#include <unordered_map>
#include <vector>

#include "server/room.h"
#include "server/sweep.h"

namespace Backend {

class Spoilsports {
public:
  using Time = std::chrono::steady_clock::time_point;

  void SeeHimGo(const Room& room, const std::string& player, Time now);  // out of it, or his line has failed

  bool IsBarred(const std::string& player, Time now) const;
  bool MayBeLedTo(const Room& room, const std::string& player, Time now) const;

  void Forgive(Time now);  // looks at some of them

private:
  struct Meeting {
    std::string with;
    Time end;
  };
  struct Player {
    int spoilt = 0;  // meetings in a row
    Time barredUntil, metSilence, lastSeen;
    std::vector<Meeting> inVain;  // of late, the last at the end
  };
  void Blame(const std::string& name, bool wasThere, Time now);
  void KeepApart(const Room& room, int times, Time now);  // they have met so often in vain
  std::unordered_map<std::string, Player> players;
  Sweep<decltype(players)> sweep;
};

}  // namespace Backend
