// Who has taken how much of the server's time lately, on its threads and in its database. In every queue who has taken
// less goes first: whatever call turns out to be dear, it is its caller who waits. Safe to use from any thread.
#pragma once
#include <chrono>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

namespace Backend {

constexpr double NextToNothing = 0.001, Nothing = 0.000'001;  // seconds
constexpr int SchoolSize = 30;                                // so many may play at one address, or more

class Share {  // of one caller. What was taken fades: of a second a third is left after ten
public:
  void Add(double seconds);
  double Taken() const;

private:
  mutable std::mutex mutex;  // guards the two below
  double taken = 0;
  std::chrono::steady_clock::time_point at;
};

// For whom something is done; none: for the server itself. What all accounts of one address take counts a little too,
// or new ones would begin with nothing each.
struct Client {
  std::shared_ptr<Share> own, address;
  // Those of one address who show no account are one client to everybody else. Among themselves each is the account
  // into which he signs in, or his connection.
  std::shared_ptr<Share> single;

  // In a queue, where the lowest is next. Seconds: `expected` that it will take, and how `little` is like nothing.
  double Place(double expected = 0, double little = NextToNothing) const;
  // The same where only neighbours wait. Whoever is new there goes before who has asked anything.
  double PlaceAtAddress() const { return single ? Client{single}.Place(0, Nothing) : Place(); }
  bool HasTakenMuch() const;
  void Count(double seconds) const;
};

class Shares {
public:
  std::shared_ptr<Share> Of(const std::string& who);

private:
  std::mutex mutex;  // guards the two below
  std::unordered_map<std::string, std::shared_ptr<Share>> known;
  size_t tidyAt = 1000;
};

}  // namespace Backend
