#include "engine/core/calendar.h"

#include "engine/core/testing.h"

TEST(Calendar, DeviceTimeSetByCodeAdvancesWithTheFrames) {
  RunFrames(10, 0.5f);
  SetDeviceTime(Moment(std::chrono::seconds(1'000'000'000)));  // 2001-09-09 01:46:40 UTC
  RunFrames(40, 0.5f);
  std::tm date = UtcDate();
  EXPECT_EQ(std::to_string(date.tm_year + 1900) + " " + std::to_string(date.tm_hour) + ":" +
                std::to_string(date.tm_min) + ":" + std::to_string(date.tm_sec),
            "2001 1:47:0");
}
