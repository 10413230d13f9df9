#include "tools/match_runner/classic.h"

#include <chrono>
#include <cstdio>
#include <iostream>

#include "engine/resources/files.h"
#include "game/ring_battle/rules/ring_match.h"
#include "game/ring_battle/rules/ring_recording.h"

using namespace Model;

static constexpr int HALF_AN_HOUR = static_cast<int>(1800 / RingMatch::STEP);

int ReplayClassic(const std::string& file) {
  const auto text = ReadFile(file);
  if (!text) return std::cerr << file << " can't be read\n", 1;
  const std::string fault = RingRecording::FromText(*text).Replay();
  std::cout << (fault.empty() ? "The replay matches the recording." : fault) << '\n';
  return fault.empty() ? 0 : 1;
}

int PlayClassic(const Options& options, MatchSetup matchSetup) {
  RingEvents events;
  std::array<int, 7> results{};
  std::array<double, 2> score{}, shots{}, popped{};
  double seconds = 0;
  const auto begin = std::chrono::steady_clock::now();
  for (int i = 0; i < options.matches; ++i) {
    matchSetup.seed = options.seed + i;
    const RingSetup setup = RingSetup::Of(matchSetup);
    RingMatch match(setup, events);
    RingRecorder recorder(setup);
    const bool record = !options.record.empty() && i + 1 == options.matches;
    if (record) match.recorder = &recorder;
    auto aimTime = [](int level) { return 2.2f - 0.15f * static_cast<float>(level); };
    LineControllerAI one(Player::One, aimTime(options.leftLevel), false, matchSetup.seed);
    LineControllerAI two(Player::Two, aimTime(options.rightLevel), false, matchSetup.seed);
    match.Begin();
    while (match.Phase() != RingPhase::Over && match.Steps() < HALF_AN_HOUR) {
      one.CPUAI(match);
      if (options.stage == 0) two.CPUAI(match);
      match.Step();
    }
    ++results[static_cast<size_t>(match.Result())];
    seconds += match.Steps() * RingMatch::STEP;
    for (Player who : {Player::One, Player::Two}) {
      const RingSide& side = match.Side(who);
      score[size_t(who)] += side.score;
      shots[size_t(who)] += side.shots;
      popped[size_t(who)] += side.popped;
    }
    if (record) WriteFile(options.record, recorder.recording.ToText());
  }
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - begin;
  const double n = options.matches;
  auto ended = [&](GameResult how) { return results[static_cast<size_t>(how)]; };
  std::printf("left won %d, right won %d, on time left won %d, right won %d, draw %d; %.1f s on average\n",
              ended(GameResult::Player1_Won), ended(GameResult::Player2_Won), ended(GameResult::Timeout_Player1_Won),
              ended(GameResult::Timeout_Player2_Won), ended(GameResult::Timeout_Draw), seconds / n);
  for (size_t side = 0; side < 2; ++side) {
    std::printf("%s: %.0f points, %.1f shots that popped %.1f\n", side == 0 ? "left" : "right", score[side] / n,
                shots[side] / n, popped[side] / n);
  }
  std::printf("%d matches, %d unfinished, %.1f matches/s\n", options.matches, results[0], n / took.count());
  return results[0] == 0 ? 0 : 1;
}
