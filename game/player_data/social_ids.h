// What the game services call our achievements and leaderboards. What was reported is kept under these: never change
// one.
#pragma once
#include "game/player_data/achievement_ids.h"

class SocialIds {
public:
  static constexpr const char* leaderboard_adventure_mode__total_inked_progress = "vl_leaderboard_inked_progress";
  static constexpr const char* leaderboard_adventure_mode__total_stars_earned = "vl_leaderboard_stars_obtained";

  static const char* Of(AchievementIds id);  // "" for TEST_ACHIEVEMENT, which nobody can earn
};
