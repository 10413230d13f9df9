// Reports from games, as lines of JSON with their times. When a file is full, half of it is deleted: the oldest lines
// of the busiest accounts in the busiest networks. So flooding the file doesn't delete the reports of others.
#pragma once
#include <cstdint>
#include <mutex>
#include <string>

#include "server/rate_limiter.h"
#include "server/record.h"

struct ServerLimits;

namespace Backend {

class Reports {
public:
  Reports(std::string file, const ServerLimits& limits, uintmax_t longest = 64 << 20);

  void Count(const std::string& caller);  // refuses if this caller has sent too many reports in the last hour
  void Keep(const Json& report, const std::string& caller);
  void Add(const Json& report, const std::string& caller) {
    Count(caller);
    Keep(report, caller);
  }

private:
  void MakeRoom() const;

  const std::string file;
  const uintmax_t longest;
  RateLimiter allowed;
  std::mutex mutex;  // guards the file
};

}  // namespace Backend
