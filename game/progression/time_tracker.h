// The daily reward's calendar: one reward for each day in UTC on which a match ended. A new day counts once the clock
// on the web agrees, so that nobody wins by setting the device's.
#pragma once
#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "engine/core/global.h"

class TimeTracker {
public:
  using Day = std::chrono::sys_days;
  static constexpr int MAXIMUM_DAYS = 10;  // of the table; then it starts over, as it does after a missed day

  static void AssignRewardTime();                                  // when a match has ended
  static void ValidateRewardDate(std::function<void()> callback);  // asks the web for its day, if that is still to do
  static std::optional<int> RewardDay();  // which day of the table, from 0, is due to who is signed in
  static bool rewardReady() { return RewardDay().has_value(); }
  static void SetRewardedDate();  // it was taken
  static inline Global<Event<>> OnTimeValidated;

  // As the records keep it: ticks of 100 ns since the year 1, in decimal digits.
  static std::string SerializeTime(Day day);
  static std::optional<Day> DeserializeTime(const std::string& text);

private:
  static bool TakeOnlineTime(const std::string& time);  // false: it is none
  static void ForgiveFastClock(Day today);
  static void GetOnlineTime(std::function<void(const std::optional<std::string>&)> callback);
};
