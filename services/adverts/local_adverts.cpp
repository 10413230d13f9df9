#include "services/adverts/local_adverts.h"

#include "engine/core/calendar.h"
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

static int Today() {
  const std::tm date = UtcDate();
  return (date.tm_year * 12 + date.tm_mon) * 31 + date.tm_mday;
}
static int SeenToday() {
  auto& kept = Preferences::Current();
  return kept.Integer("films.day") == Today() ? kept.Integer("films.seen") : 0;
}

void LocalVideos::Load(std::function<void(bool loaded)> done) {
  Post([done = std::move(done)] { done(SeenToday() < aDay); });
}

void LocalVideos::Play(std::function<void(Result result)> ended) {
  film([ended = std::move(ended)](bool toTheEnd) {
    if (toTheEnd) {
      auto& kept = Preferences::Current();
      kept.Set("films.seen", SeenToday() + 1);
      kept.Set("films.day", Today());
    }
    ended(toTheEnd ? Result::Finished : Result::Skipped);
  });
}
