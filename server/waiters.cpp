#include "server/waiters.h"

namespace Backend {

uint64_t Waiters::Add(const std::string& caller, std::function<void()> sendAway) {
  auto& waiting = callers[caller];
  waiting[++last] = std::move(sendAway);
  if (waiting.size() > most) waiting.extract(waiting.begin()).mapped()();
  return last;
}

void Waiters::Remove(const std::string& caller, uint64_t place) {
  auto line = callers.find(caller);
  if (line == callers.end()) return;
  line->second.erase(place);
  if (line->second.empty()) callers.erase(line);
}

}  // namespace Backend
