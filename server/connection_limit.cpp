#include "server/connection_limit.h"

#include <algorithm>

namespace Backend {

uint64_t ConnectionLimit::Add(const std::string& caller, std::function<void()> sendAway, Takes takes) {
  callers[caller][++last] = {std::move(sendAway), std::move(takes)};
  return last;
}

void ConnectionLimit::MakeRoom(const std::string& caller) {
  const auto found = callers.find(caller);
  if (found == callers.end() || found->second.size() <= most) return;
  auto& line = found->second;
  const auto takesMost = std::ranges::max_element(line, {}, [](auto& one) { return one.second.takes(); });
  line.extract(takesMost).mapped().sendAway();
}

void ConnectionLimit::Remove(const std::string& caller, uint64_t place) {
  auto line = callers.find(caller);
  if (line == callers.end()) return;
  line->second.erase(place);
  if (line->second.empty()) callers.erase(line);
}

}  // namespace Backend
