// A few of something that battles, shops and daily rewards give, with its price where it has one.
#pragma once
#include "game/player_data/adventure_level_data.h"

struct Unlockable {  // something to sell or to give
  eInkUnlockable unlockable = eInkUnlockable::None;
  int quantity = 1;
  int price = 0;
  Currency currency = Currency::PEARL;

  void AssignRewards() const;  // money and special bubbles; nothing else can be sold so
};
SCENE_RECORD(Unlockable, unlockable, quantity, price, currency)
