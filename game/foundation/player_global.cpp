#include "game/foundation/player_global.h"

#include <vector>

static std::vector<std::function<void()>>& Owned() {
  static auto& all = *new std::vector<std::function<void()>>;
  return all;
}

void AddPlayerReset(std::function<void()> forget) { Owned().push_back(std::move(forget)); }

void ResetPlayerGlobals() {
  // Calls a copy of each callback, because callbacks may add others to Owned().
  for (size_t i = 0; i < Owned().size(); i++) std::function(Owned()[i])();
}
