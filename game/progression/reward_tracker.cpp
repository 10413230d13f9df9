#include "game/progression/reward_tracker.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/online/player_session.h"
#include "game/player_data/unsaved_changes.h"
#include "game/progression/time_tracker.h"

void RewardTracker::CheckForReward() {
  if (TimeTracker::rewardReady()) Show();
}

void RewardTracker::OnShow() {
  rewardDay = TimeTracker::RewardDay().value_or(0);
  ShowRewardPanel();
  GameAudio::sound().PlayOneShot(openPanelSound.Get());
}

void RewardTracker::ShowRewardPanel() {
  const bool today = TimeTracker::RewardDay() == rewardDay;
  auto& reward = rewardsPerDay.at(size_t(rewardDay));
  auto name = [](int day) { return LanguageManager::GetTextFormat("LK.DailyRewardsDays", {std::to_string(day + 1)}); };
  ImageRewardIcon->picture = AdventureLevelDataCollection::GetRewardHeap(reward.unlockable, reward.quantity);
  ImageRewardText->text = AdventureLevelDataCollection::GetRewardCounted(reward.unlockable, reward.quantity);
  CurrentDayText->text = name(rewardDay);
  PreviousDayText->text = name(rewardDay - 1);
  NextDayText->text = name(rewardDay + 1);
  PreviousDay->node->SetActive(rewardDay > 0);
  NextDay->node->SetActive(rewardDay + 1 < int(rewardsPerDay.size()));
  ButtonGetReward->interactable = today;
  for (auto& part : onlyToday) part->SetActive(today);

  showing.Kill();
  showing = Sequence(this);
  showing.RealTime();
  for (Node* part : {ImageRewardIcon->node, ImageRewardText->node})
    showing.Insert(0, Scale(part, 1, 0.65f).Ease(Ease::OutBack).From(Vec2{}));
}

void RewardTracker::Browse(int days) {
  rewardDay = std::clamp(rewardDay + days, 0, int(rewardsPerDay.size()) - 1);
  ShowRewardPanel();
}

void RewardTracker::CollectReward() {
  if (TimeTracker::RewardDay() != rewardDay) {  // the reward is no longer due on this device
    Leave();
    return void(PlayerSession::MayGoOnline());  // if another device has taken over, asks how to continue
  }
  const UnsavedChanges::Receipt once;
  TimeTracker::SetRewardedDate();
  rewardsPerDay.at(size_t(rewardDay)).AssignRewards();
  GameAudio::sound().PlayOneShot(rewardSound.Get());
  Leave();
}

SCENE_NAMES(RewardTracker, rewardsPerDay, ImageRewardIcon, ImageRewardText, CurrentDayText, PreviousDayText,
            NextDayText, PreviousDay, NextDay, ButtonGetReward, onlyToday, openPanelSound, rewardSound, CollectReward,
            ClickNextDay, ClickPreviousDay)
