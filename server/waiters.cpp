#include "server/waiters.h"

namespace Backend {

uint64_t Waiters::Add(const std::string& caller, std::function<void()> sendAway, bool isBusy) {
  constexpr uint64_t behindTheBusy = uint64_t{1} << 63;
  auto& waiting = callers[caller];
  const uint64_t place = ++last + (isBusy ? 0 : behindTheBusy);
  waiting[place] = std::move(sendAway);
  if (waiting.size() > most) waiting.extract(waiting.begin()).mapped()();
  return place;
}

void Waiters::Remove(const std::string& caller, uint64_t place) {
  auto line = callers.find(caller);
  if (line == callers.end()) return;
  line->second.erase(place);
  if (line->second.empty()) callers.erase(line);
}

}  // namespace Backend
