// A number that the server's umpire counts, too. Of some things he hears earlier than this device, of others later: so
// his word is compared with all that stood here lately, and only what stays different is put right.
#pragma once
#include <algorithm>
#include <cmath>
#include <utility>

namespace Model {

class Judged_Value {
public:
  void Watch(float value, float time) {  // each step
    if (time - since > LATELY) {
      before = std::exchange(lately, {value, value});
      since = time;
    }
    lately = {std::min(lately.low, value), std::max(lately.high, value)};
  }

  float Correct(float byUmpire, float time) {  // what is missing here
    const float off =
        byUmpire - std::clamp(byUmpire, std::min(lately.low, before.low), std::max(lately.high, before.high));
    if (std::abs(off) < 1) differsSince = -1;
    else if (differsSince < 0) differsSince = time;
    if (differsSince < 0 || time - differsSince < LATELY) return 0;
    differsSince = -1;
    return off;
  }

private:
  static constexpr float LATELY = 2;  // seconds
  struct Range {
    float low, high;
  } lately{}, before{};  // in the stretch that runs, and in the whole one before it
  float since = 0;       // it runs
  float differsSince = -1;
};

}  // namespace Model
