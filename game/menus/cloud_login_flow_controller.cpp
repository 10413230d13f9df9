#include "game/menus/cloud_login_flow_controller.h"

#include "engine/motion/moves.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "game/characters/network_ui_character_animation.h"
#include "game/economy/vip/vip.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/online/user_panel_in_title.h"
#include "game/player_data/firebase_auth.h"
#include "game/progression/reward_tracker.h"
#include "game/progression/time_tracker.h"
#include "game/widgets/screen_shape.h"

void CloudLoginFlowController::InitAnimation() {
  if (LoadingScreenController::isShowing)
    Listen(*LoadingScreenController::OnFlyOutDone, &CloudLoginFlowController::OnLoadingScreenFlyOut);
  else Start(&CloudLoginFlowController::DelayStartAnimation);
}

Routine CloudLoginFlowController::DelayStartAnimation() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  OnLoadingScreenFlyOut();
}

void CloudLoginFlowController::OnLoadingScreenFlyOut() { StartGameTitleFlow(); }

void CloudLoginFlowController::StartGameTitleFlow() {
  titleButtonAnimController->node->SetActive(true);
  titleButtonAnimController->Enter(animDuration);
  userPanelInTitle->node->SetActive(false);  // enabling it again reloads the player's record
  userPanelInTitle->node->SetActive(true);
  FirebaseAuth::SetSuccessfullyLoggedIn(true);
}

void TitleButtonAnimationController::OnCreate() {
  startPosTop = topButtonGroup->rect->position;
  startPosLeft = leftButtonGroup->rect->position;
  startPosRight = rightButtonGroup->rect->position;
  startPosBottom = bottomButtonGroup->rect->position;
  if (playButton) playButton->scale = {};
  characterAnimController->ShowCharacters(false);
  PutAtStart();
}

void TitleButtonAnimationController::PutAtStart() {
  topButtonGroup->rect->position = startPosTop;
  leftButtonGroup->rect->position = startPosLeft;
  rightButtonGroup->rect->position = startPosRight;
  bottomButtonGroup->rect->position = startPosBottom;
  for (auto& button : gameModeButtons)
    if (button) button->node->Get<Group>()->opacity = 0;
}

void TitleButtonAnimationController::Enter(float duration, std::function<void()> onDone) {
  std::erase_if(gameModeButtons, [](auto& button) { return !button; });
  entry.Kill();
  PutAtStart();
  characterAnimController->Animate([this, duration, onDone = std::move(onDone)] { ShowButtons(duration, onDone); });
  characterAnimController->ShowCharacters(true);
}

void TitleButtonAnimationController::ShowButtons(float duration, const std::function<void()>& onDone) {
  if (gameModePlaceHolder) gameModePlaceHolder->SetActive(ScreenAspect() < 1.4f);
  entry = Sequence(this);
  entry.Wait(0.01f);
  float together = entry.Length();
  for (auto& button : gameModeButtons) entry.Insert(together, Fade(button->node->Get<Group>(), 1, 0.3f).Delay(0.1f));
  entry.Then([this] {
    DialogManager::OpenWhenIdle(this, VIP::ApplyFreeVIPForNewUser);
    DialogManager::OpenWhenIdle(this, VIP::NoticeVIPExpire);
  });
  entry.Append(MoveX(leftButtonGroup.Get(), 0, duration).Ease(Ease::OutSine))
      .Join(MoveX(rightButtonGroup.Get(), 0, duration).Ease(Ease::OutSine))
      .Join(MoveY(bottomButtonGroup.Get(), 0, duration).Ease(Ease::OutSine))
      .Join(MoveY(topButtonGroup.Get(), 0, duration).Ease(Ease::OutSine));
  if (onDone) entry.Then(onDone);
  entry.Then([this] {
    TimeTracker::ValidateRewardDate(
        IfHere([this] { DialogManager::OpenWhenIdle(this, RewardTracker::CheckForReward); }));
  });
}

SCENE_NAMES(TitleButtonAnimationController, playButton, topButtonGroup, leftButtonGroup, rightButtonGroup,
            bottomButtonGroup, characterAnimController, gameModeButtons, gameModePlaceHolder)
SCENE_NAMES(CloudLoginFlowController, titleButtonAnimController, userPanelInTitle)
