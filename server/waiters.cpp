#include "server/waiters.h"

namespace Backend {

uint64_t Waiters::Add(const std::string& caller, std::function<void()> sendAway) {
  auto& waiting = callers[caller];
  waiting[++last] = std::move(sendAway);
  if (waiting.size() > most) {
    auto longest = waiting.extract(waiting.begin());
    longest.mapped()();
  }
  return last;
}

void Waiters::Remove(const std::string& caller, uint64_t place) {
  auto known = callers.find(caller);
  if (known == callers.end()) return;
  known->second.erase(place);
  if (known->second.empty()) callers.erase(known);
}

}  // namespace Backend
