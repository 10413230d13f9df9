#include "server/rate_limiter.h"

namespace Backend {

double RateLimit::Now() const {
  return std::min(most, left + std::chrono::duration<double>(Clock::now() - at).count() * eachSecond);
}

bool RateLimit::Take(double amount) {
  left = Now();
  at = Clock::now();
  if (left < amount) return false;
  left -= amount;
  return true;
}

bool RateLimiter::Take(const std::string& who, double amount) {
  std::lock_guard lock(mutex);
  sweep.Go(used, [](auto& entry) { return entry.second.IsWhole(); }, 2);
  return used.try_emplace(who, RateLimit(fresh)).first->second.Take(amount);
}

double RateLimiter::Left(const std::string& who) {
  std::lock_guard lock(mutex);
  const auto known = used.find(who);
  return (known == used.end() ? fresh : known->second).Now();
}

void RateLimiter::GiveBack(const std::string& who, double amount) {
  std::lock_guard lock(mutex);
  if (auto known = used.find(who); known != used.end()) known->second.GiveBack(amount);
}

}  // namespace Backend
