// Looks what the player has achieved, on the title and after each match, and tells the game services the adventure's
// two totals.
#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/component.h"
#include "engine/core/global.h"

class LeaderBoardManager : public Component {
public:
  static inline Global<Ref<LeaderBoardManager>> instance;              // the newest
  static inline Global<int64_t> totalStars{0}, totalInkedProgress{0};  // as last told

  void calculateAchievements();
  Routine CalculateLeaderBoardScores();
  void ShowUnlockCopDialog();

  // Nothing, and no answer, while nobody is signed in to the game services.
  static void UploadScore(const std::string& id, int64_t score, const std::function<void(bool)>& callback = {});
  static void RetrieveUserScore(const std::string& leaderboardId, const std::function<void(int64_t)>& callback);

  void OnCreate() override;

private:
  void CountDays();  // in a row, each once
  void WelcomeCop();

  SCENE_COMPONENT(LeaderBoardManager, Component)
};
