// What a frame of a battle costs in its busiest second: all of our own work, and how much of it is drawing.
#include <benchmark/benchmark.h>

#include "engine/app/app.h"
#include "engine/core/clock.h"
#include "engine/graphics/batcher.h"
#include "game/app/launch.h"
#include "game/app/start.h"
#include "game/battle_model/view/view_core.h"

// Both sides shoot whenever they can, so that rings empty, bubbles fly and points rise all at once.
static void BattleFrame(benchmark::State& state) {
  launch->app.window = false;
  launch->app.draws = state.range(0);
  launch->seed = 3;
  launch->scene = "MVC_GameScene";
  launch->profile = "/tmp/vorlank-bench";
  auto app = StartGame();
  while (!View_Core::Model() || View_Core::Model()->gamePhase != Model::GamePhase::Gameplay) app->Step(0.02f);
  auto keepBusy = [] {
    auto& model = *View_Core::Model();
    for (auto side : {&model.Player1, &model.Player2}) {
      side->ReloadingTime = std::min(side->ReloadingTime, 0.3f);
      if (side->AimTarget() != Model::AimTarget::NA) side->TryShoot = true;
      side->SetTryAimAt(Model::AimTarget{int(now.frame / 20) % 7});
    }
  };
  for (int i = 0; i < 250; i++) keepBusy(), app->Step(0.02f);
  int calls = 0;
  for (auto _ : state) {
    keepBusy();
    app->Step(0.02f);
    calls = std::max(calls, drawFigures.calls);
    if (View_Core::Model()->GameResult() != Model::GameResult::NA) state.SkipWithError("the match is over");
  }
  state.counters["shots"] = View_Core::Model()->Player1.ScoreCard.bubblesFired;
  state.counters["most_calls"] = calls;
  state.counters["drawing_ms"] = drawFigures.milliseconds;
}
BENCHMARK(BattleFrame)->ArgName("draws")->Arg(0)->Arg(1)->Iterations(250)->Unit(benchmark::kMillisecond);
