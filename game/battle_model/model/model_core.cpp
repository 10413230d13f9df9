#include "game/battle_model/model/model_core.h"

#include "engine/core/log.h"
#include "game/battle_model/model/match_recorder.h"
#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/points.h"

namespace Model {

using namespace Model_Constants;

Model_Core::Model_Core(Model_Events& events, Model_Presentation& view, Model_Records& records)
    : events(events),
      view(view),
      records(records),
      Player1(*this, Player::One),
      Player2(*this, Player::Two),
      DoubleKOGraceTime(Model_Constants::DoubleKOGraceTime) {
  RozAzOr_InkBubbles.reserve(OuterRingSize + MiddleRingSize + InnerRingSize);
}

void Model_Core::Update(float deltaTime) {
  if (recorder) recorder->BeforeStep(*this);
  Step(deltaTime);
  if (recorder) recorder->AfterStep(*this);
}

void Model_Core::Step(float deltaTime) {
  if (!ModelStarted) {
    ModelStarted = true;
    isGameResultForEndGameSet = false;
    events.OnModelStart.Raise();
  }
  if (!Player1.IsReady || !Player2.IsReady || gamePhase == GamePhase::Setup) return;
  for (float* pause : {&PauseForRevengeSuper, &PauseForStunBreak}) {
    if (*pause <= 0) continue;
    *pause = std::max(*pause - deltaTime, 0.0f);
    return;
  }
  if (agreement && agreement->IsWaiting()) return agreement->WaitForReply(deltaTime);
  RozAzOr_Update(deltaTime);
  Player1.Update(deltaTime);
  Player2.Update(deltaTime);
  if (gameResult == GameResult::NA) {
    GameTime += deltaTime;
    for (Model_Player* player : {&Player1, &Player2}) player->actionChecker.Update(*player);
    CheckIfGameIsEnded(deltaTime);
  }
}

float Model_Core::TimeLeft() const {
  if (CountdownTime == -1) return -1;
  return std::max(static_cast<float>(CountdownTime) - GameTime / TimeScale, 0.0f);
}

void Model_Core::ShootBubble(Player n, AimTarget aimTarget) {
  AimLine(n, aimTarget);
  GetPlayer(n).TryShoot = true;
}

void Model_Core::Log(std::string_view text) const { LogInfo(std::string(text)); }

// The end of a match

void Model_Core::CheckIfGameIsEnded(float deltaTime) {
  if (isGameResultForEndGameSet) return;
  const bool puzzle = gameMode == GameMode::ADVENTURE_PUZZLE;
  const Model::GameResult seen = puzzle ? EndOfPuzzle(deltaTime) : EndOfBattle(deltaTime);
  if (agreement) agreement->Update(seen, deltaTime);
  else if (seen != GameResult::NA) End(seen);
}

GameResult Model_Core::EndOfBattle(float deltaTime) {
  const int one = Player1.BubbleCount(), two = Player2.BubbleCount();
  if (TimeLeft() == 0) return ResultOfTimeout(one, two);
  if ((one > 0 && two > 0) || IsInDoubleKOGrace(deltaTime)) return GameResult::NA;
  return ResultOfKnockOut(one, two);
}

GameResult Model_Core::EndOfPuzzle(float deltaTime) {
  for (const Model_Bubble& shot : Player1.TargetBubbles) {
    if (shot.BubbleType != BubbleTypes::NA) return GameResult::NA;
  }
  const int shotsLeft = Player1.BubbleCount(), bubbles = Player2.BubbleCount();
  if ((shotsLeft > 0 && bubbles > 0) || IsInDoubleKOGrace(deltaTime)) return GameResult::NA;
  return bubbles == 0 ? GameResult::Player1_Won : GameResult::Player2_Won;
}

// When one side is empty, waits a moment before the match ends: if the other side is emptied too, it is a double
// knock-out.
bool Model_Core::IsInDoubleKOGrace(float deltaTime) {
  if (DoubleKOGraceTime <= 0) return false;
  DoubleKOGraceTime -= deltaTime;
  return true;
}

void Model_Core::End(Model::GameResult result) {
  isGameResultForEndGameSet = true;
  if (agreement) agreement->SendFinalResult(result);
  SetGameResult(result);
}

void Model_Core::SetGameEndResult(Model::GameResult result) {
  if (isGameResultForEndGameSet || gameResult != GameResult::NA) return;
  if (result <= GameResult::NA || result > GameResult::Timeout_Draw) return Log("This is no result to end with");
  End(result);
}

void Model_Core::SetGameResult(Model::GameResult result) {
  if (result == gameResult) return;
  gameResult = result;
  WinningPlayer = IsWinOfPlayer1(result) ? &Player1 : IsWinOfPlayer2(result) ? &Player2 : nullptr;
  records.ResultSet(*this);
  if (IsTimeout(result) && CountdownTime >= 0) GameTime = static_cast<float>(CountdownTime) * TimeScale;
  events.OnGameResult.Raise(result, false);
  gamePhase = GamePhase::Ending;
  MatchConclusion();
}

void Model_Core::MatchConclusion() {
  Player1.Finish();
  Player2.Finish();
  RozAzOr_ActivatedCheck();
  if (WinningPlayer) {
    WinningPlayer->MatchEndScoreCalculation();
    WinningPlayer->Opponent().Destroy_RemainingBubbles(0);
  } else if (Feature_BubblesLeft != BubblesLeft::Stay) {
    Player1.Destroy_RemainingBubbles(0);
    Player2.Destroy_RemainingBubbles(0);
  }
  records.MatchConcluded(*this);
  events.OnGameResult.Raise(gameResult, true);
}

// The finisher: a knock-out winner with enough bubbles left shoots them at the loser as ink

void Model_Core::RozAzOr_ActivatedCheck() {
  if (!Feature_RozAzOr) return;
  if (gameResult == GameResult::Player2_Won && RozAzOr_PlayerCheck(Player2)) records.InkedByOpponent();
  if (gameResult == GameResult::Player1_Won && RozAzOr_PlayerCheck(Player1)) records.InkedOpponent();
  if (!RozAzOr_Player) Feature_RozAzOr = false;
}

bool Model_Core::RozAzOr_PlayerCheck(Model_Player& winner) {
  const bool enough = winner.BubbleCount() >= winner.MinBubbleCountForInkSequence;
  RozAzOr_CurrentPhase = enough ? RozAzOr_Phase::Triggered : RozAzOr_Phase::NA;
  if (!enough) return false;
  RozAzOr_Player = &winner;
  winner.ScoreCard.baseScore += ScoreRozAzOr_Activated;
  return true;
}

void Model_Core::RozAzOr_Update(float deltaTime) {
  if (!Feature_RozAzOr) return;
  switch (RozAzOr_CurrentPhase) {
    case RozAzOr_Phase::Triggered: RozAzOr_CurrentPhase = RozAzOr_Phase::Setup; break;
    case RozAzOr_Phase::Setup:
      if (!view.RozAzOr_ModelTrigger_ConvertToInk()) break;
      RozAzOr_ConvertToInk();
      RozAzOr_CurrentPhase = RozAzOr_Phase::MoveInkToCharacter;
      break;
    case RozAzOr_Phase::MoveInkToCharacter:
      if (view.RozAzOr_ModelTrigger_ReadyToShoot()) RozAzOr_CurrentPhase = RozAzOr_Phase::Shooting;
      break;
    case RozAzOr_Phase::Shooting: RozAzOr_Shooting(deltaTime); break;
    case RozAzOr_Phase::NA:
    case RozAzOr_Phase::WaitingForLastHit:
    case RozAzOr_Phase::Ended: break;
  }
}

void Model_Core::RozAzOr_Shooting(float deltaTime) {
  const int inkCount = static_cast<int>(RozAzOr_InkBubbles.size()), before = RozAzOr_Player->ScoreCard.baseScore;
  RozAzOr_TimeRemaining = std::max(RozAzOr_TimeRemaining - deltaTime, 0.0f);
  if (std::exchange(RozAzOr_Player->TryInk, false)) RozAzOr_Player->ShootRozAzOr();
  if (RozAzOr_InkIndex >= inkCount) {
    RozAzOr_CurrentPhase = RozAzOr_Phase::WaitingForLastHit;
    RozAzOr_Player->ScoreCard.baseScore += ScoreRozAzOr_FullInked + PointsForTimeLeft(RozAzOr_TimeRemaining);
  } else if (RozAzOr_TimeRemaining == 0) {
    RozAzOr_CurrentPhase = RozAzOr_Phase::Ended;
    for (int i = RozAzOr_InkIndex; i < inkCount; ++i) {
      RozAzOr_InkBubbles[i]->Damage(RozAzOr_Player->ID, true, false);
      RozAzOr_InkBubbles[i]->SetScoreAndPopDelay(Score_BubblesRemaining, 0, RozAzOr_Player->ID, HitComboType::NA);
    }
  }
  if (RozAzOr_Player == &Player1 && Player1.ScoreCard.baseScore != before) records.FinisherScored(*this);
}

void Model_Core::RozAzOr_ConvertToInk() {
  RozAzOr_InkIndex = 0;
  RozAzOr_InkBubbles.clear();
  for (Ring ring : {RozAzOr_Player->InnerRing, RozAzOr_Player->MiddleRing, RozAzOr_Player->OuterRing}) {
    for (Model_Bubble& bubble : ring) {
      if (bubble.BubbleType == BubbleTypes::NA) continue;
      bubble.SetAs_Ink(RozAzOr_Player);
      RozAzOr_InkBubbles.push_back(&bubble);
    }
  }
}

}  // namespace Model
