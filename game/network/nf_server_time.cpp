#include "game/network/nf_server_time.h"

#include <iomanip>
#include <sstream>

#include "engine/core/clock.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/tasks.h"

namespace {

struct ServerClock {
  bool known = false;
  Moment time;                                   // as the server sent it
  double receivedAt = 0;                         // `now.real` when it arrived
  std::vector<std::function<void()>> callbacks;  // called once the time is known
};
Global<ServerClock> serverClock;

std::chrono::duration<double> SinceReceived() {
  return std::chrono::duration<double>(now.real - serverClock->receivedAt);
}

}  // namespace

bool NFServerTime::isServerTimeActive() { return serverClock->known; }

void NFServerTime::SetFromServerTimeString(const std::string& text) {
  std::tm date{};
  std::istringstream in(text);
  in >> std::get_time(&date, "%d.%m.%Y - %H:%M:%S");
  if (in.fail() || text.size() != std::string_view("25.12.2026 - 05:12:00").size()) {
    LogError("SetFromServerTimeString Fail: " + text.substr(0, 100));
    return;
  }
  serverClock->known = true;
  serverClock->time = std::chrono::system_clock::from_time_t(timegm(&date));
  serverClock->receivedAt = now.real;
  for (auto& callback : std::exchange(serverClock->callbacks, {})) {
    try {
      callback();
    } catch (...) {
      LogCaught("Waiting for the server's time");
    }
  }
}

void NFServerTime::CleanServerTime() { serverClock->known = false; }

Moment NFServerTime::GetUTC(Moment otherwise) {
  if (!serverClock->known) return otherwise;
  return serverClock->time + std::chrono::duration_cast<Moment::duration>(SinceReceived());
}

void NFServerTime::WaitUntilServerTimeActive(std::function<void()> callback) {
  if (!callback) return;
  Post([callback = std::move(callback)] {
    if (serverClock->known) callback();
    else serverClock->callbacks.push_back(callback);
  });
}
