// Dates as the records keep them: UTC, "2026-12-25T05:12:00", the same on every device.
// Versions before this one wrote their device's own form; what can still be told of it is read.
#pragma once
#include <optional>
#include <string>

#include "engine/core/calendar.h"

std::string WriteDate(Moment moment);
std::optional<Moment> ReadDate(const std::string& text);
int WholeDays(Moment from, Moment to);  // nights between them
