#include "game/battle_model/model/headless_match.h"

namespace Model {

void Headless_Match::Start(const MatchSetup& setup, const MVC_Bot2_Settings& one, const MVC_Bot2_Settings& two,
                           Match_Recorder* recorder) {
  model.emplace(events, view, records);
  SetUpMatch(*model, setup);
  model->recorder = recorder;
  model->gamePhase = GamePhase::Gameplay;
  botOne.Settings = one;
  botTwo.Settings = two;
  uint32_t kind = static_cast<uint32_t>(setup.seed);
  for (Model_Bot* bot : {&botOne, &botTwo})  // each bot gets an enhancer, which only works in online modes
    bot->Enhancer = {BattleEnhancerType{static_cast<int>(1 + kind++ % BattleEnhancerKinds)}, 3};
  botOne.TakeSide(*model, Player::One);
  botTwo.TakeSide(*model, Player::Two);
  botOne.OnModelStart();
  botTwo.OnModelStart();
}

void Headless_Match::Step() {
  botOne.Step(STEP);
  botTwo.Step(STEP);
  model->Update(STEP);
}

bool Headless_Match::IsOver() const {
  using Phase = Model_Core::RozAzOr_Phase;
  const Phase phase = model->RozAzOr_CurrentPhase;
  return model->GameResult() != GameResult::NA && (phase == Phase::NA || phase >= Phase::WaitingForLastHit);
}

void Headless_Match::PlayToEnd() {
  constexpr int HALF_AN_HOUR = static_cast<int>(1800 / STEP);
  for (int step = 0; step < HALF_AN_HOUR && !IsOver(); ++step) Step();
}

std::string Headless_Match::Replay(const MatchRecording& recording) {
  Headless_Match match;
  match.model.emplace(match.events, match.view, match.records);
  return recording.Replay(*match.model);
}

}  // namespace Model
