#include "server/rate_limiter.h"

namespace Backend {

double RateLimit::Left() const {
  return std::min(most, left + std::chrono::duration<double>(Clock::now() - at).count() * eachSecond);
}

bool RateLimit::Take(double amount) {
  left = Left();
  at = Clock::now();
  if (left < amount) return false;
  left -= amount;
  return true;
}

bool RateLimiter::Take(const std::string& client, double amount) {
  std::lock_guard lock(mutex);
  sweep.RemoveExpired(limits, [](auto& entry) { return entry.second.IsFull(); }, 2);
  return limits.try_emplace(client, RateLimit(initial)).first->second.Take(amount);
}

double RateLimiter::Left(const std::string& client) {
  std::lock_guard lock(mutex);
  const auto known = limits.find(client);
  return (known == limits.end() ? initial : known->second).Left();
}

void RateLimiter::Refund(const std::string& client, double amount) {
  std::lock_guard lock(mutex);
  if (auto known = limits.find(client); known != limits.end()) known->second.Refund(amount);
}

}  // namespace Backend
