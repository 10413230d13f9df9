// What a player can run out of: money, energy, stocks. This is the one gate to pay: each grows by adding, is lowered by
// Spend alone, which can refuse, and so never goes below nothing. Money can be owed all the same: who spent it on two
// devices at once pays with what comes next.
#pragma once
#include <functional>

#include "game/foundation/item_ids.h"
#include "game/foundation/of_player.h"
#include "game/player_data/stored.h"

namespace Model {
enum class BubbleTypes;
}

namespace DataStructs::Dictionalizer {

class Purse : public Stored<int> {
public:
  static constexpr int canOwe = INT_MIN;
  Purse(FirebaseDictionalizer* record, const char* name, int least = 0) : Stored(record, name, least) {}
  using Stored::operator=;
  void operator+=(int more) { *this = **this + std::max(more, 0); }
  void operator-=(int) = delete;

  [[nodiscard]] bool Spend(int amount);  // false, and nothing changes, when there is less
};

class Stock : public StoredMap<int> {  // a purse for each key
public:
  using StoredMap::StoredMap;
  void Set(const std::string& key, int count) { StoredMap::Set(key, std::max(count, 0)); }
  bool Add(const std::string& key, int count);  // fewer than none spends: false, and nothing changes, without enough
};

}  // namespace DataStructs::Dictionalizer

DataStructs::Dictionalizer::Purse& Pearls();
DataStructs::Dictionalizer::Purse& Shells();
DataStructs::Dictionalizer::Purse& Mussels();  // energy for adventure battles

inline OfPlayer<int> gemsAtPartner{0};  // what was last heard of them

DataStructs::Dictionalizer::Purse* PurseOf(Currency currency);           // null for the one that a partner keeps
DataStructs::Dictionalizer::Purse* PurseOf(Model::BubbleTypes special);  // how many are left; null for ordinary ones
int Balance(Currency currency);
bool CanPay(Currency currency, int price);
[[nodiscard]] bool Spend(Currency currency, int amount);

// Pays and hands over in one step. An error on the way brings the price back, and reaches the caller.
[[nodiscard]] bool Buy(Currency currency, int price, const std::function<void()>& handOver);
