// A version as four numbers. "1.0.0.4" and "1.4" are both 1, 0, 0, 4: the last number is always the build. Empty for
// "".
#pragma once
#include <vector>

#include "engine/core/read_number.h"

inline std::vector<int> ReadVersion(std::string_view version) {
  std::vector<int> numbers;
  if (version.empty()) return numbers;
  for (size_t from = 0; from <= version.size();) {
    const size_t to = std::min(version.find('.', from), version.size());
    numbers.push_back(ReadNumber<int>(version.substr(from, to - from)).value_or(0));
    from = to + 1;
  }
  while (numbers.size() < 4) numbers.insert(numbers.end() - 1, 0);
  return numbers;
}
