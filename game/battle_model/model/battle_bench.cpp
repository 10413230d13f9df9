#include <benchmark/benchmark.h>

#include "game/battle_model/model/bot_profile.h"
#include "game/battle_model/model/grid_file.h"
#include "game/battle_model/model/headless_match.h"

static void WholeMatch(benchmark::State& state) {
  Model::MatchSetup setup{.gameMode = GameMode::PVP_LOCAL};
  setup.player.grid = Model::LoadGrid("Ika_6");
  setup.opponent.grid = Model::LoadGrid("Tako_0");
  const auto skills = Model::MVC_Bot_Profile::GetAdventureModeBot(5);
  Model::Headless_Match match;
  double steps = 0;
  for (auto _ : state) {
    ++setup.seed;
    match.Start(setup, skills, skills);
    match.PlayToEnd();
    steps += match.model->GameTime / Model::Headless_Match::STEP;
  }
  state.counters["steps"] = benchmark::Counter(steps, benchmark::Counter::kIsRate);
}
BENCHMARK(WholeMatch);
