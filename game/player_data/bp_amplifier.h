// Amplifiers of battle points: with one active, the next ranked match earns more points, or costs fewer. The active one
// is stored as one number: its type from bit 27 on, its percentage from bit 20 on. 0 means that none is active.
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

  static BPAmplifierItem Active();  // type NA if none is active
  void Activate() const;            // takes it from the stock and activates it for 3 hours, in place of the active one
  static void End();
  // Called after each match. `counts`: a ranked match that somebody won, which uses up the active amplifier.
  static void Use(bool counts);
  static BPAmplifierItem LastUsed();  // the amplifier that changed the last match's points; the results page shows it
  static std::chrono::seconds TimeLeft();  // of the active amplifier; 0 or less if there is none
};

struct BPAmplifierList {
  std::vector<BPAmplifierItem> items;

  int Count() const { return int(items.size()); }
  void AddToList(BPAmplifierType type, int precentage) { items.push_back({type, precentage}); }
  static BPAmplifierList FromIntArray(const std::vector<int>& values);
  std::vector<int> ToIntArray() const;  // skips items without a type
};
