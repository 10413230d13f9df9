// What the player has changed and the server has not taken yet. It belongs to one account, and is never sent to
// another. Kept in the profile, sealed and apart for each account, it outlives the game.
#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>

#include "game/player_data/record_writer.h"

class UnsavedChanges {
public:
  using Json = nlohmann::json;
  using ByRoot = std::map<std::string, Json, std::greater<>>;  // the record before the leaderboards; each by path

  static UnsavedChanges& Current();

  // What is paid and given while one lives belongs to what is reached first meanwhile: unlocked, a goal, today's
  // reward. Where another device has reached the same, it is paid once, and pays once.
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
  const Json& OfRecord() { return changes[RecordRoot()]; }

  // On their way
  Json Sign(const std::string& root, const Json& values);    // as they go to the server
  void Forget(const std::string& root, const Json& values);  // it has them; what changed meanwhile stays
  bool WroteLast(const std::string& marks);                  // those in the record; false: the player is elsewhere, too

  // Joins these, or those of an earlier run, with what the player has done elsewhere since. True if more was spent than
  // there was: it is owed.
  bool Join(const Json& record);

  void Keep() const;  // in the profile
  void RemoveKept() const;

private:
  std::string RecordRoot() const;
  std::optional<RecordWriter> TakeKept();  // who made them
  void WriteReceipt(const std::string& path, const Json& value);
  void HearOf(const RecordWriter& author, const std::string& marks);
  bool JoinWith(const Json& now);

  std::string account;
  ByRoot changes;
  Json known = Json::object();  // by path: what the record has in the cloud, as far as this run knows
  Json sent = Json::object();   // by path: what the update carries whose answer is still to come
  Json paid = Json::object();   // by path of what was reached: the purses and what each paid for it
  Receipt* receipt = nullptr;
  RecordWriter writer;
};
