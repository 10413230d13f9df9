// Which stage and which music an online match gets, when both players have chosen one.
#pragma once
#include <string>

#include "engine/core/log.h"
#include "engine/core/names.h"

// Both see the same: what was bought goes before what is free, then the higher number. Null when neither is known.
template <class Item> const Item* ChoiceOfTwo(const Item* one, const Item* two) {
  if (!one || !two) return one ? one : two;
  const bool paidOne = one->iapId != 0, paidTwo = two->iapId != 0;
  if (paidOne != paidTwo) return paidOne ? one : two;
  return one->uniqueId > two->uniqueId ? one : two;
}

// The same, and the log tells how it came. `Ids`: the names of such items.
template <class Ids, class Item>
const Item* ChoiceOfTwo(const std::string& title, const std::string& subject, const Item* one, const Item* two) {
  auto described = [](const Item& item) { return item.name + "(" + std::to_string(item.iapId) + ")"; };
  const Item* chosen = ChoiceOfTwo(one, two);
  if (one && two) LogInfo(">>>> " + title + " - " + described(*one) + "::" + described(*two));
  else if (chosen)
    LogInfo("Only find " + subject + " data for Player " + (one ? "1" : "2") + ", play " +
            NameOf(Ids(chosen->uniqueId)));
  else LogInfo("Cannot find " + subject + " data from players, select a default one");
  return chosen;
}
