// A number that both this device and the server's umpire compute, such as a player's meter. The umpire receives some
// events earlier than this device, others later. So the umpire's value is compared with all recent values of this
// device, and only lasting differences are corrected.
#pragma once
#include <algorithm>
#include <cmath>
#include <utility>

namespace Model {

class UmpireSyncedValue {
public:
  void Track(float value, float time) {  // call each step
    if (time - periodStart > PERIOD) {
      previous = std::exchange(current, {value, value});
      periodStart = time;
    }
    current = {std::min(current.low, value), std::max(current.high, value)};
  }

  float Correction(float byUmpire, float time) {  // returns what to add to the local value
    const float off =
        byUmpire - std::clamp(byUmpire, std::min(current.low, previous.low), std::max(current.high, previous.high));
    if (std::abs(off) < 1) differsSince = -1;
    else if (differsSince < 0) differsSince = time;
    if (differsSince < 0 || time - differsSince < PERIOD) return 0;
    differsSince = -1;
    return off;
  }

private:
  static constexpr float PERIOD = 2;  // seconds
  struct Range {
    float low, high;
  } current{}, previous{};  // values in the current period, and in the one before
  float periodStart = 0;    // start of the current period
  float differsSince = -1;
};

}  // namespace Model
