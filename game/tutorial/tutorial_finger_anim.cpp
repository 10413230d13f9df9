#include "game/tutorial/tutorial_finger_anim.h"

#include "engine/core/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/touch.h"
#include "game/battle_model/controls/control_input.h"
#include "game/battle_model/view/view_core.h"
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"

void TutorialFingerAnim::OnFrame() {
  idle = DemoManager::Instance()->Plays() && input->touches.empty() ? idle + now.delta : 0;
  FingerHint::OnFrame();
}

bool TutorialFingerAnim::Wanted() const {
  auto& lesson = *DemoManager::Instance();
  return lesson.Shows() ? lesson.Step()->shows != LessonShowing::Recharging : idle > hesitates;
}

void TutorialFingerAnim::Show(const Control_Input& control) {
  auto& battle = *InteractiveTutorialManager::Instance();
  const LessonMove move = battle.NextMove();
  if (move.switches) return ShowTap(control.ButtonSwitcher->node);
  auto canvas = CanvasOf(node);
  const Vec2 heart = View_Core::Instance()->GetPlayer(Model::Player::One)->CenterPoint->WorldPosition();
  ShowDrag(control,
           canvas->FromPixels(canvas->ToPixels(canvas->FromWorld(heart)) + Vec2{0, battle.DragFor(move.aim)}).y);
}

void TutorialFingerAnim::LetGo() {
  auto& battle = *InteractiveTutorialManager::Instance();
  if (DemoManager::Instance()->Shows()) battle.onTutorialFingerShoot();
  else if (idle > givesUp) battle.Play(battle.NextMove());
}

SCENE_NAMES(TutorialFingerAnim, hesitates, givesUp)
