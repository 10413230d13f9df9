// Amplifiers of battle points: more of them for a win, or fewer lost, for a while.
#pragma once
#include <vector>

#include "game/foundation/item_ids.h"

struct BPAmplifierItem {
  BPAmplifierType amplifierType = BPAmplifierType::NA;
  int precentage = 0;
};

struct BPAmplifierList {
  std::vector<BPAmplifierItem> items;
  void AddToList(BPAmplifierType type, int precentage) { items.push_back({type, precentage}); }
};
