#include "server/recent_use.h"

#include <algorithm>
#include <cmath>

namespace Backend {

namespace {

using UseClock = std::chrono::steady_clock;

constexpr double DecayTime = 10, MuchUse = 0.05;  // seconds

double PassedSince(UseClock::time_point time) { return std::chrono::duration<double>(UseClock::now() - time).count(); }

}  // namespace

double RecentUse::Amount() const {
  std::lock_guard lock(mutex);
  return amount * std::exp(-PassedSince(updatedAt) / DecayTime);
}

void RecentUse::Add(double seconds) {
  std::lock_guard lock(mutex);
  amount = amount * std::exp(-PassedSince(updatedAt) / DecayTime) + seconds;
  updatedAt = UseClock::now();
}

// The place is the moment at which the client's use decays to one second. For a client that used less, this moment lies
// in the past. The use of all clients decays at the same rate, so places from different moments can be compared.
double Client::QueuePlace(double expected, double little) const {
  const double used = (own ? own->Amount() : 0) + (address ? address->Amount() / SchoolSize : 0);
  return PassedSince({}) + DecayTime * std::log(std::max(used + expected, little));
}

bool Client::HasUsedMuch() const { return own && own->Amount() > MuchUse; }

void Client::AddUse(double seconds) const {
  for (const auto& use : {own, address, withinAddress})
    if (use) use->Add(seconds);
}

std::shared_ptr<RecentUse> RecentUses::Of(const std::string& who) {
  std::lock_guard lock(mutex);
  if (known.size() >= cleanUpAt) {
    std::erase_if(known,
                  [](auto& entry) { return entry.second.use_count() == 1 && entry.second->Amount() < LittleUse; });
    cleanUpAt = std::max<size_t>(1000, known.size() * 2);
  }
  auto& use = known[who];
  if (!use) use = std::make_shared<RecentUse>();
  return use;
}

}  // namespace Backend
