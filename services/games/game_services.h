// Achievements and scores as a phone's game platform keeps them, beside the game's own records. Computers have no such
// platform: here the profile's preferences keep them, and signing in always works.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/global.h"

class GameServices {
public:
  static inline Global<std::string> player;  // whose achievements and scores these are

  static bool Authenticated();                                       // stays so after the game was closed
  static void Authenticate(std::function<void(bool success)> done);  // answers in a later frame
  static void SignOut();

  // False when nobody is signed in. The best report counts.
  static bool ReportProgress(const std::string& achievement, float percent);  // 100: completed
  static bool ReportScore(const std::string& leaderboard, int64_t score);

  static float Progress(const std::string& achievement);
  static int64_t Score(const std::string& leaderboard);
};
