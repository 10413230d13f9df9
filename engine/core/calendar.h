// The date and the time of day, as this device has them. For lengths of time take `now` of clock.h.
#pragma once
#include <chrono>
#include <ctime>

using Moment = std::chrono::system_clock::time_point;

Moment DeviceTime();
std::tm UtcDate(Moment moment = DeviceTime());

// For scripted runs: sets the clock, which then goes on with the frames instead of the world outside.
void SetDeviceTime(Moment moment);
