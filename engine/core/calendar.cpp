#include "engine/core/calendar.h"

#include <optional>

#include "engine/core/clock.h"
#include "engine/core/global.h"

// The device time at the first frame, set by SetDeviceTime. While it is empty, DeviceTime reads the system clock.
static Global<std::optional<Moment>> firstFrame;

static auto SinceFirstFrame() { return std::chrono::microseconds(std::llround(now.real * 1e6)); }

Moment DeviceTime() {
  return firstFrame.value ? *firstFrame.value + SinceFirstFrame() : std::chrono::system_clock::now();
}

void SetDeviceTime(Moment moment) { firstFrame = std::optional(moment - SinceFirstFrame()); }

std::tm UtcDate(Moment moment) {
  std::time_t seconds = std::chrono::system_clock::to_time_t(moment);
  std::tm date{};
  gmtime_r(&seconds, &date);
  return date;
}
