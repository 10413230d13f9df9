// What the two players of a match for gems did, as they told each other. Safe to use from any thread.
#pragma once
#include <array>
#include <mutex>
#include <string>
#include <vector>

namespace Backend {

class MatchLog {
public:
  struct Said {
    float time;  // seconds since the battle stood
    bool byGuest;
    std::string words;
  };
  static constexpr size_t Longest = 400;  // bytes of what somebody does
  void Add(Said said) {
    constexpr int most = 5000;  // of each; nobody does more in the longest match
    constexpr float longestMatch = 900;
    std::lock_guard lock(mutex);
    if (said.words.size() > Longest || said.time > longestMatch || counts[said.byGuest]++ >= most) return;
    all.push_back(std::move(said));
  }
  std::vector<Said> All() const {
    std::lock_guard lock(mutex);
    return all;
  }

private:
  mutable std::mutex mutex;
  std::vector<Said> all;
  std::array<int, 2> counts{};
};

}  // namespace Backend
