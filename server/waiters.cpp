#include "server/waiters.h"

#include <algorithm>

namespace Backend {

uint64_t Waiters::Add(const std::string& caller, std::function<void()> sendAway, int takes) {
  const uint64_t place = ++last + (uint64_t(TakesMost - std::min(takes, TakesMost)) << 56);
  callers[caller][place] = std::move(sendAway);
  return place;
}

void Waiters::MakeRoom(const std::string& caller) {
  auto line = callers.find(caller);
  if (line != callers.end() && line->second.size() > most) line->second.extract(line->second.begin()).mapped()();
}

void Waiters::Remove(const std::string& caller, uint64_t place) {
  auto line = callers.find(caller);
  if (line == callers.end()) return;
  line->second.erase(place);
  if (line->second.empty()) callers.erase(line);
}

}  // namespace Backend
