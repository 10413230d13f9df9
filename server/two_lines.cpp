#include "server/two_lines.h"

#include <utility>

namespace Backend {

// Whoever plays says something twice a second, so a line that was away for four may be silent for five and a half. The
// other one's game asks after five, and then until it hears how it ends.
static constexpr auto Heartbeat = std::chrono::seconds(2);
static constexpr auto NoLine = std::chrono::seconds(6);
static constexpr auto TalksAgain = std::chrono::seconds(3);

void TwoLines::Meet(Time now) { lines.fill({.heard = now}); }

void TwoLines::Hear(bool guest, Time now, bool matchIsOver) {
  Line& line = lines[guest];
  const Time before = std::exchange(line.heard, now);
  if (now - before >= NoLine && !matchIsOver) {
    if (!line.silentSince) line.silentSince = before;
    line.back = now;
  } else if (now - line.back > TalksAgain) {
    line.silentSince.reset();  // the match has outlived it
  }
}

bool TwoLines::IsSilent(bool guest, Time now) const { return now - lines[guest].heard >= NoLine; }

std::optional<TwoLines::Time> TwoLines::SilentSince(bool guest, Time now) const {
  const Line& line = lines[guest];
  return line.silentSince ? line.silentSince : IsSilent(guest, now) ? std::optional(line.heard) : std::nullopt;
}

std::optional<Side> TwoLines::WhoGaveUp(Time now) const {
  const auto host = SilentSince(false, now), guest = SilentSince(true, now);
  if (!host && !guest) return {};
  if (host && guest && std::chrono::abs(*host - *guest) < Heartbeat) return Side::Nobody;
  return host && (!guest || *host < *guest) ? Side::Host : Side::Guest;
}

Side TwoLines::WhoPaysWhenLeaves(bool guest, Time now) const {
  return IsSilent(!guest, now) ? *WhoGaveUp(now) : guest ? Side::Guest : Side::Host;
}

Side TwoLines::WhoIsGivenUp(Time now) const {
  const bool guest = lines[true].heard < lines[false].heard;
  const bool talksOn = now - lines[!guest].heard <= Heartbeat + Heartbeat / 4;
  return !IsSilent(guest, now) || !talksOn ? Side::Nobody : guest ? Side::Guest : Side::Host;
}

}  // namespace Backend
