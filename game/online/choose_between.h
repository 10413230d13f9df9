// Chooses the stage and the music of an online match from both players' selections.
#pragma once
#include <string>

#include "engine/core/log.h"
#include "engine/core/names.h"

// Both games choose the same item: a bought one before a free one, then the one with the higher id. If one item is
// null, because this game doesn't know it, returns the other.
template <class Item> const Item* ChooseBetween(const Item* one, const Item* two) {
  if (!one || !two) return one ? one : two;
  const bool paidOne = one->iapId != 0, paidTwo = two->iapId != 0;
  if (paidOne != paidTwo) return paidOne ? one : two;
  return one->uniqueId > two->uniqueId ? one : two;
}

// Logs the choice as well. `Ids`: the enum with the items' names.
template <class Ids, class Item>
const Item* ChooseBetween(const std::string& title, const std::string& subject, const Item* one, const Item* two) {
  auto described = [](const Item& item) { return item.name + "(" + std::to_string(item.iapId) + ")"; };
  const Item* chosen = ChooseBetween(one, two);
  if (one && two) LogInfo(">>>> " + title + " - " + described(*one) + "::" + described(*two));
  else if (chosen)
    LogInfo("Only find " + subject + " data for Player " + (one ? "1" : "2") + ", play " +
            NameOf(Ids(chosen->uniqueId)));
  else LogInfo("Cannot find " + subject + " data from players, select a default one");
  return chosen;
}
