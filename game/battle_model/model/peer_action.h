// What an online opponent did, applied to the local copy of their side. Nothing that comes in is trusted: an action
// with a value that the game doesn't know is refused and changes nothing.
#pragma once
#include <array>

#include "game/battle_model/model/game_result.h"

namespace Model {

class Model_Core;

struct PeerAction {
  enum class Kind {
    FirstBubbles,    // loaded, spare
    Aim,             // aim
    Shot,            // aim, shot bubble, loaded and spare after it; value: how many bubbles were drawn by then
    Switch,          // loaded, spare after it
    StunBreak,       // loaded, spare; value: the meter after it
    RevengeSuper,    // bubble, state
    BattleEnhancer,  // type, level, state
    InkShot,         // value: the finisher's time left
    RingSlot,        // ring, slot, bubble, whether it is the own one: a correction
    Result,          // the result as they see it, or NA: none yet; value: their time
  };
  Kind kind;
  std::array<int, 4> numbers{};
  float value = 0;
  bool judged = false;  // by the server's umpire, who lets nobody hear what can't be
};

// False when refused. Only an umpire hears player one as well.
[[nodiscard]] bool ApplyPeerAction(Model_Core& model, const PeerAction& action, Player who = Player::Two);

}  // namespace Model
