// The store that sells products, as the game sees it. All answers come on the main thread.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

enum class ProductType { Consumable, NonConsumable, Subscription };

class Store {
public:
  struct Product {
    std::string key;
    ProductType type = ProductType::Consumable;
  };
  struct Price {
    std::string text;  // "4.99 €"; empty when it can't be bought now
    std::string coin;  // "PEARL" or "SHELL" where it is a number of these
  };
  struct Purchase {
    std::string key;
    std::string receipt;    // of this purchase alone
    bool restored = false;  // bought before, told anew
  };
  struct Customer {
    std::function<void(const Purchase& purchase)> paid;
    std::function<void(const std::string& key, const std::string& reason)> refused;
  };

  virtual ~Store() = default;
  virtual void Open(std::vector<Product> products, Customer customer) = 0;
  virtual Price PriceOf(const std::string& key) const = 0;
  virtual void Buy(const std::string& key) = 0;  // ends in `paid` or `refused`
  // Tells anew what was bought for good, each in `paid`, and then the keys of all.
  virtual void Restore(std::function<void(const std::vector<std::string>& keys)> done) = 0;
  // The player has it, and nothing can take it away any more. What isn't finished is told again at the next Open.
  virtual void Finish(const Purchase& purchase) = 0;
};
