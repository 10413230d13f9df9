#include "services/store/local_store.h"

#include "engine/core/write_number.h"
#include "engine/resources/preferences.h"

std::string LocalStore::LedgerKey(const std::string& product) const {
  return "bought." + checkout.account() + "." + product;
}

void LocalStore::Open(std::vector<Product> offered, Customer who) {
  products.clear();
  for (auto& [key, type] : offered) products[key] = type;
  customer = std::move(who);
}

Store::Price LocalStore::PriceOf(const std::string& key) const {
  auto cost = costs.find(key);
  if (cost == costs.end() || !products.contains(key)) return {};
  return {WithCommas(cost->second.amount), cost->second.coin};
}

void LocalStore::Buy(const std::string& key) {
  if (PriceOf(key).text.empty()) return customer.refused(key, "It is not for sale.");
  checkout.ask(key, costs.at(key), [this, key](bool yes) { return Sell(key, yes); });
}

bool LocalStore::Sell(const std::string& key, bool yes) {
  const bool sold = yes && !refuses && checkout.pay(costs.at(key), [&] { customer.paid({.key = key}); });
  if (!sold) customer.refused(key, yes ? "It could not be paid." : "The player has cancelled.");
  return sold;
}

void LocalStore::Restore(std::function<void(const std::vector<std::string>& keys)> done) {
  std::vector<std::string> keys;
  for (auto& [key, type] : products)
    if (Preferences::Current().Has(LedgerKey(key))) keys.push_back(key);
  for (auto& key : keys) customer.paid({.key = key, .restored = true});
  done(keys);
}

void LocalStore::Finish(const Purchase& purchase) {
  if (products.at(purchase.key) == ProductType::NonConsumable) Preferences::Current().Set(LedgerKey(purchase.key), 1);
}
