#include "tools/characters/wardrobe.h"

const std::vector<Fighter>& Cast() {
  static const std::vector<Fighter> cast = [] {
    std::vector<Fighter> all;
    for (auto group :
         {SquidsAtWork, SquidsAtPlay, OctopusesAtWork, OctopusesAtPlay, SquidGuests, OctopusGuests, Visitors})
      for (Fighter& fighter : group()) all.push_back(std::move(fighter));
    std::ranges::sort(all, {}, &Fighter::id);
    return all;
  }();
  return cast;
}

const Fighter& FighterOf(CharacterNameID id) {
  auto found = std::ranges::find(Cast(), id, &Fighter::id);
  if (found == Cast().end()) throw std::out_of_range("Nobody has drawn " + NameOf(id));
  return *found;
}
