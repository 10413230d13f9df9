// What the two in a room have staked on their match for gems. It stands in one pool, which ends as soon as it is clear
// who gets it: by the umpire's word, or who has left; where there is no umpire, by the players' own.
#pragma once
#include <array>
#include <cstdint>
#include <optional>

#include "server/two_lines.h"

namespace Backend {

class Stakes {
public:
  struct End {
    int64_t pool;
    Side winner;  // nobody: each gets back what was his
  };

  void Put(bool guest, int64_t pool) {
    if (pool != paid) pools[guest] = pool;
  }
  bool Stand(bool guest) const { return pools[guest] != 0; }
  void FollowBattle(bool fights) { inFight = fights; }

  // Without an umpire. It pays when both have told one, or the only one who plays has.
  std::optional<End> TakeResult(bool guest, bool isDefeat, bool playsComputer);
  bool HasTold(bool guest) const { return told[guest]; }
  std::optional<End> GiveTo(Side winner);

private:
  std::array<int64_t, 2> pools{};  // the host's and the guest's, for the next or present battle; 0: none
  std::array<bool, 2> told{};
  bool inFight = false;
  int64_t paid = 0;  // the last one
};

}  // namespace Backend
