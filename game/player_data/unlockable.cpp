#include "game/player_data/unlockable.h"

#include "engine/core/log.h"

void Unlockable::AssignRewards() const {
  using enum eInkUnlockable;
  if (unlockable == None || unlockable == Character) return LogWarning("No rewards set for " + NameOf(unlockable));
  RewardData{.item = unlockable, .quantity = quantity}.AssignRewards();
}
