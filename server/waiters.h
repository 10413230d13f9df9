// Connections on which the server waits for the caller: until he asks, or has read his answer. When one caller has too
// many, one of whoever takes most there is sent away, the one that has waited longest, so that nobody is kept out by
// those who only take up room. For the network's thread.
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
  // What its caller takes of their address, connections or answers of late. Asked only when one has to go.
  using Takes = std::function<int()>;
  uint64_t Add(const std::string& caller, std::function<void()> sendAway, Takes takes = [] { return 0; });
  void MakeRoom(const std::string& caller);  // after he has been told his place: he may be the one who goes
  void Remove(const std::string& caller, uint64_t place);  // it waits no more, or is gone

private:
  struct Waiter {
    std::function<void()> sendAway;
    Takes takes;
  };
  const size_t most;
  uint64_t last = 0;
  std::unordered_map<std::string, std::map<uint64_t, Waiter>> callers;  // each one's, oldest first
};

}  // namespace Backend
