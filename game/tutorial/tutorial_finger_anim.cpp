#include "game/tutorial/tutorial_finger_anim.h"

#include "engine/ui/canvas.h"
#include "game/battle_model/controls/control_input.h"
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"

bool TutorialFingerAnim::IsPlayersTurn() const { return DemoManager::Instance()->IsPlayersTurn(); }

int TutorialFingerAnim::Remaining() const {
  return InteractiveTutorialManager::CPURings().BubbleCount() - DemoManager::Instance()->Successes();
}

void TutorialFingerAnim::PlayNextMove() {
  auto& battle = *InteractiveTutorialManager::Instance();
  battle.Play(battle.NextMove());
}

bool TutorialFingerAnim::ShouldShow() const {
  auto& lesson = *DemoManager::Instance();
  return lesson.IsDemonstrating() ? lesson.Step()->shows != LessonShowing::Recharging : LessonFinger::ShouldShow();
}

void TutorialFingerAnim::Show(const Control_Input& control) {
  auto& battle = *InteractiveTutorialManager::Instance();
  const LessonMove move = battle.NextMove();
  if (move.switches) return ShowTap(control.ButtonSwitcher->node);
  ShowDrag(control, CanvasOf(node)->FromPixels({0, control.HeightOf(move.aim)}).y);
}

void TutorialFingerAnim::OnRelease() {
  if (DemoManager::Instance()->IsDemonstrating()) InteractiveTutorialManager::Instance()->onTutorialFingerShoot();
  else LessonFinger::OnRelease();
}

SCENE_NAMES(TutorialFingerAnim)
