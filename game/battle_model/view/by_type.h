// A table of pictures, sounds or colours by kind of bubble. Scene files write it as "NA: sound/stick, Ink:
// sound/splat". The value of NA is used for all kinds that aren't listed.
#pragma once
#include <map>

#include "game/battle_model/model/bubble_types.h"

template <class V> using ByType = std::map<Model::BubbleTypes, V>;

template <class V> V Of(const ByType<V>& table, Model::BubbleTypes type) {
  auto found = table.find(type);
  if (found == table.end()) found = table.find(Model::BubbleTypes::NA);
  return found == table.end() ? V{} : found->second;
}
