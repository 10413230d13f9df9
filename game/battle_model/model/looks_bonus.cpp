#include "game/battle_model/model/looks_bonus.h"

#include <algorithm>

namespace Model {

PlayerBuff BuffOf(const NamedLooks& looks, const BattleBonusConfigData& table) {
  auto named = [&](const BattleBonusData& row) {
    const bool grid = row.item == BattleBonusData::GRID, switcher = row.item == BattleBonusData::SWITCHER;
    return (grid && (row.id == looks.battleGridID || std::ranges::count(looks.battleGrids, row.id))) ||
           (switcher && (row.id == looks.switcherID || std::ranges::count(looks.switchers, row.id)));
  };
  PlayerBuff buff;
  for (const BattleBonusData& row : table.data) {
    const auto kind = ValueOf<BattleBonusType>(row.bonus);
    if (kind && named(row)) buff.AddBuffValue(*kind, row.value);
  }
  return buff;
}

}  // namespace Model
