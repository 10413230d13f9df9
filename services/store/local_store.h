// A store without a phone behind it. It takes pearls and shells in place of money, so the game around it asks the
// player and pays. Paying and handing over are one step: whatever comes between, there is no half of a purchase.
#pragma once
#include <map>

#include "services/store/store.h"

class LocalStore : public Store {
public:
  struct Cost {
    std::string coin;
    int amount = 0;
  };
  struct Till {
    // Shows what it is and what it costs. `answer` says whether it was sold; after a refusal the player may try again.
    std::function<void(const std::string& key, const Cost& cost, std::function<bool(bool yes)> answer)> ask;
    // Takes the payment, if there is enough, and hands over. False: nothing has happened.
    std::function<bool(const Cost& cost, const std::function<void()>& handOver)> pay;
    std::function<std::string()> account;  // that buys: each has its own ledger
  };

  LocalStore(std::map<std::string, Cost> costs, Till till) : costs(std::move(costs)), till(std::move(till)) {}

  void Open(std::vector<Product> products, Customer customer) override;
  Price PriceOf(const std::string& key) const override;
  void Buy(const std::string& key) override;
  void Restore(std::function<void(const std::vector<std::string>& keys)> done) override;
  void Finish(const Purchase& purchase) override;  // what is bought for good goes into the account's ledger

  bool refuses = false;  // every purchase, for whoever tries that out

private:
  bool Sell(const std::string& key, bool yes);
  std::string LedgerKey(const std::string& product) const;

  std::map<std::string, Cost> costs;
  std::map<std::string, ProductType> products;
  Till till;
  Customer customer;
};
