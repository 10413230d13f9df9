#include "game/player_data/purse.h"

#include "game/player_data/items.h"
#include "game/player_data/unsaved_changes.h"
#include "game/player_data/user_data_dictionary.h"

namespace DataStructs::Dictionalizer {

bool Purse::Spend(int amount) {
  if (amount < 0 || amount > std::max(**this, 0)) return false;
  if (amount > 0) *this = **this - amount;
  return true;
}

bool Stock::Add(const std::string& key, int count) {
  const int left = Get(key) + count;
  if (left < 0) return false;
  Set(key, left);
  return true;
}

}  // namespace DataStructs::Dictionalizer

DataStructs::Dictionalizer::Purse& Pearls() { return UserDataDictionary::Items().Pearls; }
DataStructs::Dictionalizer::Purse& Shells() { return UserDataDictionary::Items().Shells; }
DataStructs::Dictionalizer::Purse& Mussels() { return UserDataDictionary::Items().Mussels; }

DataStructs::Dictionalizer::Purse* PurseOf(Currency currency) {
  switch (currency) {
    case Currency::PEARL: return &Pearls();
    case Currency::SHELL: return &Shells();
    case Currency::CRYPTO_CURRENCY: return nullptr;
  }
  return nullptr;
}

DataStructs::Dictionalizer::Purse* PurseOf(Model::BubbleTypes special) {
  return UserDataDictionary::Items().SpecialBall(special);
}

int Balance(Currency currency) {
  if (currency == Currency::CRYPTO_CURRENCY) return gemsAtPartner;
  auto purse = PurseOf(currency);
  return purse ? int(*purse) : 0;
}

bool CanPay(Currency currency, int price) { return price <= std::max(Balance(currency), 0); }

bool Spend(Currency currency, int amount) {
  auto purse = PurseOf(currency);
  return purse ? purse->Spend(amount) : amount == 0;
}

bool Buy(Currency currency, int price, const std::function<void()>& handOver) {
  const UnsavedChanges::Receipt receipt;
  if (!Spend(currency, price)) return false;
  try {
    if (handOver) handOver();
  } catch (...) {
    if (auto purse = PurseOf(currency)) *purse += price;
    throw;
  }
  return true;
}
