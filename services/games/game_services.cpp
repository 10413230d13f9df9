#include "services/games/game_services.h"

#include <algorithm>

#include "engine/core/read_number.h"
#include "engine/core/tasks.h"
#include "engine/resources/preferences.h"

namespace {

std::string KeyOf(const std::string& id) { return "gameServices/" + *GameServices::player + "/" + id; }
std::string SignedIn() { return KeyOf("signedIn"); }

}  // namespace

bool GameServices::Authenticated() { return Preferences::Current().Integer(SignedIn()) == 1; }

void GameServices::Authenticate(std::function<void(bool success)> done) {
  Preferences::Current().Set(SignedIn(), 1);
  Post([done = std::move(done)] { done(true); });
}

void GameServices::SignOut() { Preferences::Current().Remove(SignedIn()); }

bool GameServices::ReportProgress(const std::string& achievement, float percent) {
  if (!Authenticated()) return false;
  Preferences::Current().Set(KeyOf(achievement), std::max(percent, Progress(achievement)));
  return true;
}

bool GameServices::ReportScore(const std::string& leaderboard, int64_t score) {
  if (!Authenticated()) return false;
  Preferences::Current().Set(KeyOf(leaderboard), std::to_string(std::max(score, Score(leaderboard))));
  return true;
}

float GameServices::Progress(const std::string& achievement) {
  return Preferences::Current().Decimal(KeyOf(achievement));
}

int64_t GameServices::Score(const std::string& leaderboard) {
  return ReadNumber<int64_t>(Preferences::Current().Text(KeyOf(leaderboard))).value_or(0);
}
