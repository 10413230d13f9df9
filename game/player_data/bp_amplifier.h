// Amplifiers of battle points: more of them for a win, or fewer lost, in the next ranked match. The one in force is
// stored as one number: its kind from bit 27 on, its percentage from bit 20 on; 0 is none.
#pragma once
#include <chrono>
#include <vector>

#include "game/foundation/item_ids.h"

struct BPAmplifierItem {
  static constexpr int MAX_HOLD_COUNT = 8, BIT_MASK_99 = 127;

  BPAmplifierType amplifierType = BPAmplifierType::NA;
  int precentage = 0;

  bool operator==(const BPAmplifierItem&) const = default;
  int ToInt() const { return ((int(amplifierType) << 7) | precentage) << 20; }
  static BPAmplifierItem FromInt(int packed) { return {BPAmplifierType(packed >> 27), packed >> 20 & BIT_MASK_99}; }

  static BPAmplifierItem Active();  // none once its time is over
  void Activate() const;            // for three hours, in place of another one; takes it out of the stock
  static void End();
  static void Use(bool counts);            // by a match: one that counts uses it up
  static BPAmplifierItem UsedLast();       // for that match's page of results
  static std::chrono::seconds TimeLeft();  // 0 or less: it is over
};

struct BPAmplifierList {
  std::vector<BPAmplifierItem> items;

  int Count() const { return int(items.size()); }
  void AddToList(BPAmplifierType type, int precentage) { items.push_back({type, precentage}); }
  static BPAmplifierList FromIntArray(const std::vector<int>& values);
  std::vector<int> ToIntArray() const;  // without those that are none
};
