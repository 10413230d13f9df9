// What callers take up: connections that have asked nothing yet, answers that they don't read. When one caller has too
// much, what has waited longest is sent away, so that nobody is kept out by those who only take up room. For the
// network's thread.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <unordered_map>

namespace Backend {

class Waiters {
public:
  explicit Waiters(size_t most) : most(most) {}  // of each caller's
  uint64_t Add(const std::string& caller, std::function<void()> sendAway, size_t size = 1);
  bool Fits(const std::string& caller, size_t size) const;  // without sending anybody away
  void Remove(const std::string& caller, uint64_t place);   // it waits no more, or is gone

private:
  struct Waiter {
    size_t size;
    std::function<void()> sendAway;
  };
  struct Line {
    size_t size = 0;
    std::map<uint64_t, Waiter> waiting;
  };
  const size_t most;
  uint64_t last = 0;
  std::unordered_map<std::string, Line> callers;
};

}  // namespace Backend
