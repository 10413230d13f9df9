#include "game/battle_model/model/player_buff.h"

#include "engine/core/log.h"
#include "engine/json/json_record.h"

namespace Model {

static auto* Find(auto& list, BattleBonusType kind) {
  auto found = std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.bonusType == kind; });
  return found == list.end() ? nullptr : &*found;
}

int PlayerBuff::GetBuffValue(BattleBonusType kind) const {
  const BuffData* entry = enable ? Find(buffList, kind) : nullptr;
  return entry ? entry->value : 0;
}

void PlayerBuff::SetBuffValue(BattleBonusType kind, int value) {
  if (BuffData* entry = Find(buffList, kind)) entry->value = value;
  else buffList.push_back({kind, value});
}

void PlayerBuff::AddBuffValue(BattleBonusType kind, int offset) {
  if (BuffData* entry = Find(buffList, kind)) entry->value += offset;
  else buffList.push_back({kind, offset});
}

void PlayerBuff::LoadDefault() {
  using enum BattleBonusType;
  buffList.clear();
  for (BattleBonusType kind : {MORE_RAINBOW, LESS_RAINBOW, LONGER_STUN, SHORTER_STUN, RIGHT_BUBBLE, WRONG_BUBBLE,
                               FASTER_SUPER, SLOWER_SUPER, LESS_STUN_BREAKER_COST, MORE_STUN_BREAKER_COST}) {
    buffList.push_back({kind, 0});
  }
}

void PlayerBuff::LoadFromLocalPlayer(const std::function<int(BattleBonusType)>& bonusOf) {
  buffList.clear();
  for (int kind = 0; kind <= static_cast<int>(BattleBonusType::AMPLIFIER_DISCOUNT); ++kind) {
    AddBuffValue(BattleBonusType{kind}, bonusOf(BattleBonusType{kind}));
  }
  AddBuffValue(BattleBonusType::NA, bonusOf(BattleBonusType::NA));
}

std::string PlayerBuff::ToJson() const { return ::ToJson(*this); }

bool PlayerBuff::LoadFromJson(std::string_view json) {
  buffList.clear();
  try {
    if (auto read = FromJson<PlayerBuff>(json)) buffList = std::move(read->buffList);
    return true;
  } catch (const std::exception& error) {
    LogError("Parse Player Buff from Json fail: " + std::string(error.what()) + ", source: " + std::string(json));
    return false;
  }
}

}  // namespace Model
