#include "game/player_data/bp_amplifier.h"

#include "game/network/nf_server_time.h"
#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/settings.h"
#include "game/player_data/unsaved_changes.h"
#include "game/player_data/user_data_dictionary.h"

static constexpr std::chrono::hours LastsFor{3}, ClocksDiffer{1};

static Moment UtcNow() { return NFServerTime::GetUTC(DeviceTime()); }

std::chrono::seconds BPAmplifierItem::TimeLeft() {
  const auto left = std::chrono::duration_cast<std::chrono::seconds>(
      UserDataDictionary::Gamesave().BPAmplifierExpireDate() - UtcNow());
  // If more time is left than an amplifier lasts, the clock was set back.
  return left > LastsFor + ClocksDiffer ? std::chrono::seconds{0} : left;
}

BPAmplifierItem BPAmplifierItem::Active() {
  if (TimeLeft().count() <= 0) return {};
  return FromInt(UserDataDictionary::Settings().SelectedBPAmplifier);
}

void BPAmplifierItem::Activate() const {
  auto& items = UserDataDictionary::Items();
  if (items.GetAmplifierCount(amplifierType, precentage) <= 0) return;
  // If another device also activates an amplifier, merging the records returns this amplifier to the stock.
  const UnsavedChanges::Receipt once;
  items.RemoveAmplifier(amplifierType, precentage);
  UserDataDictionary::Settings().SelectedBPAmplifier = ToInt();
  UserDataDictionary::Gamesave().SetBPAmplifierExpireDate(UtcNow() + LastsFor);
}

void BPAmplifierItem::End() {
  UserDataDictionary::Settings().SelectedBPAmplifier = 0;
  UserDataDictionary::Gamesave().SetBPAmplifierExpireDate(UtcNow());
}

static Global<BPAmplifierItem> used;

void BPAmplifierItem::Use(bool counts) {
  used = counts ? Active() : BPAmplifierItem();
  if (used->amplifierType != BPAmplifierType::NA) End();
}
BPAmplifierItem BPAmplifierItem::LastUsed() { return used; }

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
