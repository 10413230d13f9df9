// What the server has not taken yet, kept in the profile until it has: sealed, and apart for each account.
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

struct KeptChanges {
  nlohmann::json changes;  // by path, below the root that they belong to
  nlohmann::json before;   // by path: what the record had there
  nlohmann::json paid;     // by path of what was bought: the purse and the price
  nlohmann::json sent;     // by path: what the update carries whose answer is still to come
  std::string mark;        // that update's, of the run that made these changes
  std::string lastWriter;  // who had written the record before

  bool FollowedBy(const std::string& writers) const;  // nobody else has written the record since

  // The player has played on elsewhere, and `there` is the record now, by path: what was gained here is added, of what
  // both have changed the best counts, and what both have bought is paid once. True if more was spent than there was:
  // it is owed.
  bool Join(const std::string& root, const nlohmann::json& there);

  static std::optional<KeptChanges> Read(const std::string& account);
  static void Write(const std::string& account, const KeptChanges& kept);
  static void Remove(const std::string& account);
};
