// A side's rings in an online match. They may differ from those on the other device after a late or lost shot. Where
// the server's umpire follows the match, his count holds for both. Else an opponent's device knows its own best, and
// the copy here is put right by what they tell; but words alone neither fill rings nor colour them: what they add has
// to follow from shots seen here, and a defeat that hangs on it doesn't count.
#pragma once
#include <array>
#include <vector>

#include "game/battle_model/model/board_size.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/game_result.h"

namespace Model {

class Model_Core;
class Model_Player;

class Peer_Rings {  // one for each match
public:
  using Kinds = std::array<std::vector<int>, 3>;  // of all slots; outer, middle, inner ring

  explicit Peer_Rings(Player whose = Player::Two) : whose(whose) {}
  void Watch(const Model_Core& model);  // each step
  // What they tell may be older than what is seen here, or newer: only what stays different is put right, but all at
  // the end. False when no rings are like that.
  bool PutRight(Model_Core& model, const Kinds& told, bool atEnd, bool byUmpire = false);
  bool SavedThem(const Model_Core& model) const;  // without their words they would not have won

private:
  using Order = std::array<BubbleTypes, Model_Constants::OuterRingSize>;  // of a ring's bubbles, without the gaps
  struct Past {
    Order order;
    float until;  // the match's time
  };
  static Order OrderOf(const auto& ring);
  bool StaysDifferent(size_t ring, const Order& there, bool same, float now);
  bool Believes(size_t ring, const Order& there);

  Player whose;
  std::array<std::vector<Past>, 3> past;             // of the copy, lately; the present at the end
  std::array<float, 3> differsSince = {-1, -1, -1};  // the match's time, or -1
  int shotsCounted = 0;

  // What their words have brought them, in hits that the copy takes only because of them
  float addedLately = 0;  // shots make up for it
  int invented = 0;       // by bubbles that never lay there
  int lent = 0;           // in all, less what their words took away again
  bool spared = false;    // once they lived on nothing else
};

}  // namespace Model
