// What games report, one JSON object a line, each with the time at which it came. Of a file that is full half goes: the
// oldest lines of those addresses from which most has come, and there of the accounts that told most. However much
// strangers tell, or a neighbour, what others told stays.
#pragma once
#include <cstdint>
#include <mutex>
#include <string>

#include "server/allowance.h"
#include "server/record.h"

struct ServerLimits;

namespace Backend {

class Reports {
public:
  Reports(std::string file, const ServerLimits& limits, uintmax_t longest = 64 << 20);

  void Count(const std::string& caller);  // refuses when it is too much
  void Keep(const Json& report, const std::string& caller);
  void Add(const Json& report, const std::string& caller) {
    Count(caller);
    Keep(report, caller);
  }

private:
  void MakeRoom() const;

  const std::string file;
  const uintmax_t longest;
  Allowances allowed;
  std::mutex mutex;  // guards the file
};

}  // namespace Backend
