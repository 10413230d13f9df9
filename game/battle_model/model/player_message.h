// Messages that a battle shows its players: combos, techniques, stuns. The classic battle uses them, too.
#pragma once
#include <string>
#include "engine/core/names.h"

#include "game/battle_model/model/game_result.h"

namespace Model {

enum class HitComboType { NA = 0, RingLink = 1, CrossLink = 2, BridgeLink = 3, CrossBridgeLink = 4 };
SCENE_ENUM(HitComboType, NA, RingLink, CrossLink, BridgeLink, CrossBridgeLink)

enum class Techniques {
  NA = 0,
  RSave = 1,          // the player's shot came back and stuck to the player's own ring
  RInterception = 2,  // the opponent's shot should have popped the player's bubbles, but stuck
  RCounter = 3,       // the opponent's rebound popped the opponent's own bubbles
  FreeBubble = 4,     // the opponent's shot stuck to the player's ring
  Stun = 5,
  Suicidal = 6,      // the player's shot came back and popped the player's own bubbles
  Interception = 7,  // the player's shot should have popped bubbles, but stuck
  Counter = 8,       // the player's shot should have come back and stuck, but popped the player's own bubbles
  Gift = 9,          // the player's shot stuck to the opponent's ring
  StunBreak = 10,
  SuperShotReady = 11,
  BattleEnhancerActive = 12,
};
SCENE_ENUM(Techniques, NA, RSave, RInterception, RCounter, FreeBubble, Stun, Suicidal, Interception, Counter, Gift,
           StunBreak, SuperShotReady, BattleEnhancerActive)

struct PlayerMessage {
  Player PlayerID = Player::One;  // the player that the message is about
  int HitCount = 0;               // number of bubbles that a combo popped
  HitComboType ComboType = HitComboType::NA;
  Techniques ComboTechnique = Techniques::NA;
  std::string customInfo;
};

}  // namespace Model
