#include "server/connection_limit.h"

#include <algorithm>

namespace Backend {

uint64_t ConnectionLimit::Add(const std::string& caller, std::function<void()> close, Usage usage) {
  callers[caller][++lastId] = {std::move(close), std::move(usage)};
  return lastId;
}

void ConnectionLimit::CloseSurplus(const std::string& caller) {
  const auto found = callers.find(caller);
  if (found == callers.end() || found->second.size() <= most) return;
  auto& connections = found->second;
  const auto busiest = std::ranges::max_element(connections, {}, [](auto& one) { return one.second.usage(); });
  connections.extract(busiest).mapped().close();
}

void ConnectionLimit::Remove(const std::string& caller, uint64_t id) {
  auto connections = callers.find(caller);
  if (connections == callers.end()) return;
  connections->second.erase(id);
  if (connections->second.empty()) callers.erase(connections);
}

}  // namespace Backend
