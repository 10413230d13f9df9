#include "game/player_data/new_unlocks.h"

#include "game/player_data/profile_unlockables.h"

void NewUnlocks::ResetNewUnlockData(CharacterNameID charID) {
  NewUnlocksThisCheck = std::make_shared<NewUnlocks>();
  CharacterUsedForUnlocks = charID;
}

template <class Collection, class Entry, class Specific, class Common>
static std::vector<const Entry*> Entries(CharacterNameID charID, const Specific& specific, const Common& common) {
  std::vector<const Entry*> entries;
  for (auto key : specific) entries.push_back(Collection::GetByKey(charID, key));
  for (auto key : common) entries.push_back(Collection::GetByKey(key));
  std::erase(entries, nullptr);
  return entries;
}
std::vector<const ProfileUnlockables_Avatar*> NewUnlocks::Avatars(CharacterNameID charID) const {
  return Entries<AvatarCollection, ProfileUnlockables_Avatar>(charID, AvatarSpecifics, AvatarCommons);
}
std::vector<const ProfileUnlockables_Title*> NewUnlocks::Titles(CharacterNameID charID) const {
  return Entries<TitleCollection, ProfileUnlockables_Title>(charID, TitleSpecifics, TitleCommons);
}
