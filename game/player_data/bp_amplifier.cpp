#include "game/player_data/bp_amplifier.h"

#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

BPAmplifierItem BPAmplifierItem::Active() {
  if (DeviceTime() >= UserDataDictionary::Gamesave().BPAmplifierExpireDate()) return {};
  return FromInt(UserDataDictionary::Settings().SelectedBPAmplifier);
}

void BPAmplifierItem::Activate() const {
  auto& items = UserDataDictionary::Items();
  if (items.GetAmplifierCount(amplifierType, precentage) <= 0) return;
  items.RemoveAmplifier(amplifierType, precentage);
  UserDataDictionary::Settings().SelectedBPAmplifier = ToInt();
  UserDataDictionary::Gamesave().SetBPAmplifierExpireDate(DeviceTime() + std::chrono::hours(3));
}

void BPAmplifierItem::End() {
  UserDataDictionary::Settings().SelectedBPAmplifier = 0;
  UserDataDictionary::Gamesave().SetBPAmplifierExpireDate(DeviceTime());
}

BPAmplifierList BPAmplifierList::FromIntArray(const std::vector<int>& values) {
  BPAmplifierList list;
  for (int value : values) list.items.push_back(BPAmplifierItem::FromInt(value));
  return list;
}

std::vector<int> BPAmplifierList::ToIntArray() const {
  std::vector<int> values;
  for (auto& item : items)
    if (item.amplifierType != BPAmplifierType::NA) values.push_back(item.ToInt());
  return values;
}
