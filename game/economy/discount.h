// What a player's looks take off the price of helps in battle, and the badge that says so.
#pragma once
#include "game/battle_model/model/battle_bonus_type.h"

class Label;
class Node;

struct Discount {
  explicit Discount(int percent) : percent(percent) {}
  explicit Discount(Model::BattleBonusType kind);  // of the player here; none while looks don't count

  int Of(int price) const;  // what is left to pay
  void Show(Node& badge, Label& words) const;

  const int percent;
};
