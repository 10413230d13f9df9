#include "game/economy/boosts/discount.h"

#include <cmath>

#include "engine/ui/label.h"
#include "game/player_data/battle_bonus.h"

Discount::Discount(Model::BattleBonusType kind) : percent(BattleBonusConfig::GetActiveBonus(kind)) {}

int Discount::Of(int price) const {
  const float share = std::max(0.0f, 1 - float(percent) / 100);
  return int(std::nearbyint(share * float(price)));  // rounds 0.5 to the nearest even number
}

void Discount::Show(Node& badge, Label& words) const {
  badge.SetActive(percent > 0);
  words.text = "-" + std::to_string(percent) + "%";
}
