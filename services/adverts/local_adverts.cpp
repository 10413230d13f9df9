#include "services/adverts/local_adverts.h"

#include "engine/core/clock.h"
#include "engine/core/tasks.h"
#include "engine/resources/preferences.h"

void LocalAdverts::Load(std::function<void(bool loaded)> done) {
  Post([this, done = std::move(done)] { done(now.real - last >= pause); });
}

void LocalAdverts::Show(std::function<void()> closed) {
  last = now.real;
  card(std::move(closed));
}

std::string LocalVideos::Today() const {
  const std::tm date = UtcDate(clock());
  return "films." + std::to_string(date.tm_year + 1900) + "." + std::to_string(date.tm_yday + 1);
}

void LocalVideos::Load(std::function<void(bool loaded)> done) {
  Post([day = Today(), done = std::move(done)] { done(Preferences::Current().Integer(day) < videosPerDay); });
}

void LocalVideos::Play(std::function<void(Result result)> ended) {
  play([day = Today(), ended = std::move(ended)](bool toTheEnd) {
    auto& preferences = Preferences::Current();
    if (toTheEnd) preferences.Set(day, preferences.Integer(day) + 1);
    ended(toTheEnd ? Result::Finished : Result::Skipped);
  });
}
