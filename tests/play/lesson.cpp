#include "tests/play/lesson.h"

#include "engine/graphics/camera.h"
#include "game/battle_model/controls/control_input.h"
#include "game/player_data/choices.h"
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"

static bool LessonRuns() { return DemoManager::Instance() && DemoManager::Instance()->Step(); }
static Vec2 FingerStart() { return Vec2{FlipNegateX() == 1 ? 0.2f : 0.8f, 0.5f} * *screenSize; }

void DragTo(Game& game, Model::AimTarget aim) {
  game.Do([] { input->Down(0, FingerStart()); });
  game.Wait(0.1f);
  game.Do(  // moves the finger to the height that aims at the target
      [](Model::AimTarget aim) {
        auto& control = FlipNegateX() == 1 ? Control_Input::LeftSide : Control_Input::RightSide;
        input->Move(0, {FingerStart().x, control.value->HeightOf(aim)});
      },
      aim);
  game.Wait(0.2f);
  game.Do([] { input->Up(0); });
  game.Wait(0.5f);
}

void MakeShownMove(Game& game) {
  if (game.Ask([] { return InteractiveTutorialManager::Instance()->NextMove().switches; })) {
    game.Press(game.Ask([] { return FingerStart().x < screenSize->x / 2; }) ? "LeftSwitcher/Skin"
                                                                            : "RightSwitcher/Skin");
    return game.Wait(0.4f);
  }
  DragTo(game, game.Ask([] { return InteractiveTutorialManager::Instance()->NextMove().aim; }));
}

void FollowTheLesson(Game& game, int until) {
  static constexpr auto runsBefore = [](int until) {
    return LessonRuns() && DemoManager::Instance()->currentStage < until;
  };
  game.WaitFor([] { return LessonRuns(); });
  while (game.Ask(runsBefore, until)) {
    game.WaitFor(
        [](int until) {
          return !runsBefore(until) || FindNode("NowYouTry") ||
                 (DemoManager::Instance()->IsPlayersTurn() && InteractiveTutorialManager::PlayerRings().CanShoot());
        },
        until);
    if (!game.Ask(runsBefore, until)) break;
    if (game.Sees("NowYouTry")) game.Press("NowYouTry");
    else MakeShownMove(game);
    game.Wait(0.1f);
  }
}
