// The table of what looks bring in battle, and what a player has by the looks that he names: both games and the
// server's umpire reckon it here, so nobody has more than the table allows.
#pragma once
#include <string>
#include <vector>

#include "game/battle_model/model/player_buff.h"
#include "server/protocol/match_messages.h"

struct BattleBonusData {
  static constexpr const char *GRID = "GRID", *SWITCHER = "SWITCHER", *BUBBLE = "BUBBLE";
  std::string item;  // one of these
  int id = 0;        // within its kind; sets of bubbles by their family
  std::string bonus;
  int value = 0;  // percent, or milliseconds of a stun
};
SCENE_RECORD(BattleBonusData, item, id, bonus, value)

struct BattleBonusConfigData {
  std::vector<BattleBonusData> data;
};
SCENE_RECORD(BattleBonusConfigData, data)

namespace Model {

PlayerBuff BuffOf(const NamedLooks& looks, const BattleBonusConfigData& table);

}  // namespace Model
