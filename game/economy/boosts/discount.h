// A discount that the player's cosmetic items give on battle enhancers or amplifiers.
#pragma once
#include "game/battle_model/model/battle_bonus_type.h"

class Label;
class Node;

struct Discount {
  explicit Discount(int percent) : percent(percent) {}
  explicit Discount(Model::BattleBonusType kind);  // the local player's discount; 0 % while battle bonuses are disabled

  int Of(int price) const;  // the price after the discount
  void Show(Node& badge, Label& words) const;

  const int percent;
};
