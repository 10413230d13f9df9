// A player's rings, as games tell them: for tests.
#pragma once
#include <string>

inline std::string RingsWith(int bubbles) {
  std::string told;
  for (auto [ring, slots] : {std::pair("outerRing1", 17), {"middleRing1", 13}, {"innerRing1", 9}}) {
    told += std::string(told.empty() ? "\"" : ",\"") + ring + "\":[";
    for (int slot = 0; slot < slots; slot++) told += std::string(slot ? "," : "") + (bubbles-- > 0 ? "1" : "0");
    told += "]";
  }
  return told;
}
