#include "server/waiters.h"

namespace Backend {

uint64_t Waiters::Add(const std::string& caller, std::function<void()> sendAway, size_t size) {
  Line& line = callers[caller];
  line.size += size;
  line.waiting[++last] = {size, std::move(sendAway)};
  while (line.size > most && line.waiting.size() > 1) {
    auto longest = line.waiting.extract(line.waiting.begin());
    line.size -= longest.mapped().size;
    longest.mapped().sendAway();
  }
  return last;
}

bool Waiters::Fits(const std::string& caller, size_t size) const {
  auto line = callers.find(caller);
  return (line == callers.end() ? 0 : line->second.size) + size <= most;
}

void Waiters::Remove(const std::string& caller, uint64_t place) {
  auto line = callers.find(caller);
  if (line == callers.end()) return;
  if (auto waiter = line->second.waiting.extract(place)) line->second.size -= waiter.mapped().size;
  if (line->second.waiting.empty()) callers.erase(line);
}

}  // namespace Backend
