// The small advantages that a player's items can grant. Stored and sent as numbers.
#pragma once
#include "engine/core/names.h"

namespace Model {

// Bonuses are given in percent, except for LONGER_STUN and SHORTER_STUN, which are given in milliseconds.
enum class BattleBonusType {
  MORE_RAINBOW = 0,
  LESS_RAINBOW = 1,
  LONGER_STUN = 2,
  SHORTER_STUN = 3,
  RIGHT_BUBBLE = 4,
  WRONG_BUBBLE = 5,
  WIN_MORE_BP = 6,
  LOSE_LESS_BP = 7,
  FASTER_SUPER = 8,
  SLOWER_SUPER = 9,
  LESS_STUN_BREAKER_COST = 10,
  MORE_STUN_BREAKER_COST = 11,
  WIN_MORE_PRIZE = 12,
  LOSE_LESS_WAGER = 13,
  DOUBLE_PRIZE = 14,
  WAGER_PROTECTION = 15,
  ENHANCER_DISCOUNT = 16,
  AMPLIFIER_DISCOUNT = 17,
  NA = 999,
};
SCENE_ENUM(BattleBonusType, MORE_RAINBOW, LESS_RAINBOW, LONGER_STUN, SHORTER_STUN, RIGHT_BUBBLE, WRONG_BUBBLE,
           WIN_MORE_BP, LOSE_LESS_BP, FASTER_SUPER, SLOWER_SUPER, LESS_STUN_BREAKER_COST, MORE_STUN_BREAKER_COST,
           WIN_MORE_PRIZE, LOSE_LESS_WAGER, DOUBLE_PRIZE, WAGER_PROTECTION, ENHANCER_DISCOUNT, AMPLIFIER_DISCOUNT, NA)

}  // namespace Model
