// Limits how many connections of each address wait at once, for example for a sign-in or for the next request. If an
// address has too many, the client there that uses most loses the connection that has waited longest. So idle
// connections can't keep other clients out. For the network thread only.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <unordered_map>

namespace Backend {

class ConnectionLimit {
public:
  explicit ConnectionLimit(size_t most) : most(most) {}  // connections of each address
  // How much the connection's owner uses, in connections or recent requests. Called only when one has to be closed.
  using Usage = std::function<int()>;
  uint64_t Add(const std::string& caller, std::function<void()> close, Usage usage = [] { return 0; });
  // Closes a connection if there are too many. Call it after storing the id that `Add` returned: the new connection may
  // be the one that is closed.
  void CloseSurplus(const std::string& caller);
  void Remove(const std::string& caller, uint64_t id);  // call it when the connection stops waiting or is closed

private:
  struct Connection {
    std::function<void()> close;
    Usage usage;
  };
  const size_t most;
  uint64_t lastId = 0;
  std::unordered_map<std::string, std::map<uint64_t, Connection>> callers;  // by address, oldest first
};

}  // namespace Backend
