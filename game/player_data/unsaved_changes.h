// What the player has changed and the server has not taken yet. It belongs to one account, and is never sent to
// another. Kept in the profile, sealed and apart for each account, it outlives the game; and where the player has gone
// on at another device meanwhile, it is joined with what he did there.
#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

#include "game/player_data/record_writer.h"

class UnsavedChanges {
public:
  using Json = nlohmann::json;
  // Values by path, below the root that they belong to: "users/UID/", the record, comes before the leaderboards.
  using ByRoot = std::map<std::string, Json, std::greater<>>;

  static UnsavedChanges& Current();

  // Ties what is paid and given while one lives to what is reached by it: a fighter, a goal, today's reward, whichever
  // is stored first. Where another device has reached the same, it is paid once, and pays once.
  class Receipt {
  public:
    Receipt();
    ~Receipt();
    Receipt(const Receipt&) = delete;

  private:
    friend UnsavedChanges;
    Receipt* const outer;  // a reward can come with what is bought
    std::string reached;
    Json paid = Json::object();  // by purse; below nothing: given
  };

  void BelongTo(const std::string& player);  // another's are dropped
  const std::string& Account() const { return account; }
  void SetRecord(const Json& record);  // as the cloud has it now
  void Add(const std::string& root, const Json& values);
  void Clear();
  bool None() const;
  const ByRoot& All() const { return changes; }
  Json& OfRecord() { return Below(RecordRoot()); }

  // On their way
  Json Sign(const std::string& root, const Json& values);    // as they go to the server; remembered until it answers
  void Forget(const std::string& root, const Json& values);  // it has them; what changed meanwhile stays
  // Hears of an update that had arrived. False when the player has gone on at another device. `marks`: in the record.
  bool WroteLast(const std::string& marks);

  // Joins these, or those of an earlier run, with what the player has done elsewhere since. True if more was spent than
  // there was: it is owed.
  bool Join(const Json& record);

  void Keep() const;  // in the profile
  void RemoveKept() const;

private:
  std::string RecordRoot() const;
  Json& Below(const std::string& root) { return changes.try_emplace(root, Json::object()).first->second; }
  void WriteReceipt(const std::string& path, const Json& value);
  void ForgetArrived(const RecordWriter& author, const std::string& marks);
  void JoinWith(const Json& there);
  std::optional<RecordWriter> TakeKept();  // who made them

  std::string account;
  ByRoot changes;
  Json inCloud = Json::object();   // by path: what the record has there, as far as this run knows
  Json sent = Json::object();      // by path: what the update carries whose answer is still to come
  Json receipts = Json::object();  // by path of what was reached: what each purse paid for it
  Receipt* openReceipt = nullptr;
  RecordWriter writer;
};
