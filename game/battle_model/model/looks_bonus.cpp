#include "game/battle_model/model/looks_bonus.h"

#include <algorithm>

namespace Model {

PlayerBuff BuffOf(const NamedLooks& looks, const BattleBonusConfigData& table) {
  auto named = [&](const BattleBonusData& row) {
    auto isAmong = [&](int shown, const std::vector<int>& owned) {
      return row.id == shown || std::ranges::count(owned, row.id);
    };
    return (row.item == BattleBonusData::GRID && isAmong(looks.battleGridID, looks.battleGrids)) ||
           (row.item == BattleBonusData::SWITCHER && isAmong(looks.switcherID, looks.switchers));
  };
  PlayerBuff buff;
  for (const BattleBonusData& row : table.data) {
    const auto kind = ValueOf<BattleBonusType>(row.bonus);
    if (kind && named(row)) buff.AddBuffValue(*kind, row.value);
  }
  return buff;
}

}  // namespace Model
