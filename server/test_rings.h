// What games tell each other in a match, for tests: a player's rings, and all that it takes until the fight begins.
#pragma once
#include <string>

// Both say each before either says the next.
inline constexpr const char* UntilTheFight[] = {R"({"msg_id":203,"data":{"_gameDuration":99}})", R"({"msg_id":204})",
                                                R"({"msg_id":203,"data":{"_state":7,"_battleDuration":99}})"};

inline std::string RingsWith(int bubbles) {
  std::string told;
  for (auto [ring, slots] : {std::pair("outerRing1", 17), {"middleRing1", 13}, {"innerRing1", 9}}) {
    told += std::string(told.empty() ? "\"" : ",\"") + ring + "\":[";
    for (int slot = 0; slot < slots; slot++) told += std::string(slot ? "," : "") + (bubbles-- > 0 ? "1" : "0");
    told += "]";
  }
  return told;
}
