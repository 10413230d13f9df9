// Achievements and scores on the phone's game platform. They are stored separately from the game's own records. On
// computers the profile's preferences store them, and signing in always succeeds.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/global.h"

class GameServices {
public:
  static inline Global<std::string> player;  // whose achievements and scores these are

  static bool Authenticated();                                       // stays true after a restart of the game
  static void Authenticate(std::function<void(bool success)> done);  // answers in a later frame
  static void SignOut();

  // Both functions store only the best value so far, and return false when nobody is signed in.
  static bool ReportProgress(const std::string& achievement, float percent);  // 100: completed
  static bool ReportScore(const std::string& leaderboard, int64_t score);

  static float Progress(const std::string& achievement);
  static int64_t Score(const std::string& leaderboard);
};
