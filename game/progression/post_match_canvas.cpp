#include "game/progression/post_match_canvas.h"

#include "engine/graphics/effects/particles.h"
#include "engine/motion/moves.h"
#include "game/battle_model/results/match_summary.h"
#include "game/battle_model/view/view_core.h"
#include "game/economy/admob_banner_interstitial.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dynamic_panel.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/stats.h"
#include "game/player_data/unlockable_collection.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/progression/model_bp_pp_library.h"
#include "game/progression/skipped_by_touch.h"

using Model::GameResult;

// ---- One at a time

PostMatchCanvas* PostMatchCanvas::Instance() { return LoadedPanel(m_Instance); }

void PostMatchCanvas::Show() {
  auto canvas = Instance();
  DialogManager::ShowCustomDialog(canvas->node);
  canvas->DoAnimations();
}

void PostMatchCanvas::Hide() {
  auto canvas = m_Instance.value.Get();
  if (!canvas) return;
  canvas->node->SetActive(false);
  Destroy(canvas->node);
}

void PostMatchCanvas::OnEnable() {
  if (!m_Instance.value) m_Instance = Ref(this);
}

Button* PostMatchCanvas::BackButton() {
  return Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL ? homeButton.Get() : nullptr;
}

// ---- What is counted

void PostMatchCanvas::ResetStatsOnUI(Outcome outcome, bool applyDiffForAnim) {
  auto& stats = UserDataDictionary::Stats();
  int wins = stats.TotalPVPWins(), losses = stats.TotalPVPLosses(), draws = stats.TotalPVPDraws();
  int points = stats.PlayerPoints, characterPoints = stats.CurrentCharacterBP();
  if (applyDiffForAnim) {  // the record has changed already: the counters run from before to now
    const MatchOutcomePoints &player = Model_BP_PP_Library::LastCalculated_PlayerPoints,
                             &battle = Model_BP_PP_Library::LastCalculated_BattlePoints;
    (outcome == Outcome::Win ? wins : outcome == Outcome::Lose ? losses : draws)--;
    if (outcome == Outcome::Win)
      points -= std::abs(player.Points_Gain), characterPoints -= std::abs(battle.Points_Gain);
    if (outcome == Outcome::Lose)
      points += std::abs(player.Points_Loss), characterPoints += std::abs(battle.Points_Loss);
  }
  win->text = std::to_string(wins);
  lose->text = std::to_string(losses);
  draw->text = std::to_string(draws);
  playerPoints->text = std::to_string(points);
  battlePoints->text = std::to_string(characterPoints);
}

void PostMatchCanvas::PlayStarAnimation(Node* parent, Vec2 anchoredPosition, float scale) {
  auto stars = new Node("Sparkles", parent, false);
  stars->rect = std::make_unique<RectPlace>();
  stars->rect->position = anchoredPosition;
  stars->scale = {36 * scale, 36 * scale};  // from the world's units to a canvas's
  auto sparkles = stars->Add<Particles>();
  sparkles->effect = Get<ParticleEffect>("Sparkles");
  sparkles->order = 3001;
  stars->SetActive(true);
}

Sequence PostMatchCanvas::UpdateWLD(Outcome outcome) {
  auto& stats = UserDataDictionary::Stats();
  Label* counter = (outcome == Outcome::Win ? win : outcome == Outcome::Lose ? lose : draw).Get();
  const int total = outcome == Outcome::Win    ? stats.TotalPVPWins()
                    : outcome == Outcome::Lose ? stats.TotalPVPLosses()
                                               : stats.TotalPVPDraws();
  const Color color = outcome == Outcome::Win    ? Color{0, 1, 0}
                      : outcome == Outcome::Lose ? Color{1, 0, 0}
                                                 : Color{1, 1, 0};
  Sequence update(this);
  update.Then([=] { counter->color = color; });
  update.Append(Scale(counter->node, 5, 0.5f).Ease(Ease::OutBack));
  if (outcome == Outcome::Win) update.Append(Shake(counter->node, 0.5f, {10, 10}, 30, 90));
  update.Then([=, this] {
    counter->text = std::to_string(total);
    if (outcome != Outcome::Win) return;
    PlayStarAnimation(counter->node, {0, 0}, 0.4f);  // it is five times as large
    GameAudio::sound().PlayOneShot(winAudioClip.Get());
  });
  update.Wait(outcome == Outcome::Win ? 1.5f : 1).Append(Scale(counter->node, 1, 0.5f).Ease(Ease::OutBounce));
  update.Then([=] { counter->color = {}; });
  return update;
}

// ---- Step by step

void PostMatchCanvas::DoAnimations() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  const bool local = mode == GameMode::PVP_LOCAL;
  const MatchSummary match = MatchSummary::Current();
  if (match.result == GameResult::NA) return;
  if (!IsPublicMatch || local) AdMobBannerInterstitial::ShowBanner(1);
  const Outcome outcome = match.Draw()                          ? Outcome::Draw
                          : Model::IsWinOfPlayer1(match.result) ? Outcome::Win
                                                                : Outcome::Lose;
  ResetStatsOnUI(outcome, mode == GameMode::PVP_NETWORKED);
  publicResults->SetActive(!local);
  leftLight->SetActive(outcome == Outcome::Win);
  rightLight->SetActive(outcome == Outcome::Lose);
  const char* title = outcome == Outcome::Draw  ? "LK.Draw"
                      : outcome == Outcome::Win ? (local ? "LK.P1Wins" : "LK.YouWin")
                                                : (local ? "LK.P2Wins" : "LK.YouLose");
  commonPanel->Setup(LanguageManager::GetText(title), "");
  if (local) node->GetOrAdd<SkippedByTouch>()->Watch(LocalVersus(outcome));
  else if (outcome == Outcome::Win) OnlineWin();
  else if (outcome == Outcome::Lose) OnlineLose();
  else OnlineDraw();
}

// Fighters, heading, what the winner says, and a score.
Sequence PostMatchCanvas::Decided(MatchResultPanel& panel, bool displayMainPlayerScore) {
  Sequence all(this);
  all.Wait(0.4f).Append(commonPanel->ShowMiddleStrip(true)).Wait(0.4f);
  all.Append(panel.ShowCharacters(true)).Wait(0.6f);
  all.Append(commonPanel->ShowHeading(true));
  if (Character_GlobalInfo::IsOnline()) all.Join(ShowBothPlayers());
  all.Wait(0.6f).Append(panel.ShowDialog(quoteData->GetQuoteData())).Wait(0.2f);
  all.Append(commonPanel->ShowScore(displayMainPlayerScore));
  return all;
}

Sequence PostMatchCanvas::Undecided() {
  Sequence all(this);
  all.Wait(0.4f).Append(commonPanel->ShowMiddleStrip(true));
  all.Append(drawPanel->ShowCharacters(true)).Append(drawPanel->ShowDialog(quoteData->GetQuoteData()));
  all.Append(commonPanel->ShowHeading(true));
  return all;
}

Sequence PostMatchCanvas::LocalVersus(Outcome outcome) {
  Sequence all(this);
  if (outcome == Outcome::Draw) {
    all.Append(Undecided());
  } else if (outcome == Outcome::Win) {
    all.Append(Decided(*winPanel, true));
  } else {
    auto model = View_Core::Model();
    all.Append(Decided(*losePanel, model && model->PlayersFlippedLocally));
  }
  all.Wait(0.5f).Then(UnlockableCollection::DisplayNewUnlocksOneByOne);
  all.Append(commonPanel->ShowRemachButtonGroup(true));
  return all;
}

// ---- Online

// The cards, ranks and boosts of both players
Sequence PostMatchCanvas::ShowBothPlayers() {
  Sequence both(this);
  both.Append(commonPanel->ShowUserPanel(true, PlayerType::NA)).Join(commonPanel->ShowFlag(true, PlayerType::NA));
  both.Join(commonPanel->ShowUserBattleEnhancer(true, PlayerType::NA));
  return both;
}

// The player's own card stays.
Sequence PostMatchCanvas::HideOpponent(MatchResultPanel& panel) {
  Sequence hiding(this);
  hiding.Then([this] {
    leftLight->SetActive(false);
    rightLight->SetActive(false);
  });
  hiding.Append(commonPanel->ShowFlag(false, PlayerType::NA));
  hiding.Join(commonPanel->ShowUserPanel(false, PlayerType::Opponent)).Join(panel.ShowCharacters(false));
  return hiding;
}

// Battle points and player points; a new rank takes the place of the second.
Sequence PostMatchCanvas::ShowPoints(bool withReward) {
  Sequence points(this);
  points.Append(commonPanel->ShowRankBar());
  points.Append(commonPanel->ShowBP(true)).Join(commonPanel->ShowPP(true)).Wait(0.5f);
  if (!PostMatchCommonPanel::CheckForRankChange()) return points;
  points.Append(commonPanel->ShowPP(false)).Append(commonPanel->RankChangeAnimation());
  if (withReward) points.Append(commonPanel->RankRewardAnimation());
  return points;
}

Sequence PostMatchCanvas::OnlineWin() {
  Sequence all(this);
  all.Append(Decided(*winPanel, true)).Wait(0.2f);
  all.Append(commonPanel->ShowBonus("+" + std::to_string(MatchSummary::Current().one.winBonus))).Wait(0.2f);
  all.Append(commonPanel->ShowFinalScore(true)).Wait(0.2f);
  all.Append(commonPanel->HideBonus()).Append(commonPanel->PlayHighScoreAnimation());
  all.Wait(1).Append(commonPanel->ShowUserBattleEnhancer(false, PlayerType::NA));
  if (IsPublicMatch) {
    all.Append(UpdateWLD(Outcome::Win)).Wait(1);
    all.Append(winPanel->HideDialog()).Join(HideOpponent(*winPanel)).Wait(1);
    all.Append(ShowPoints(true)).Wait(1);
    all.Append(commonPanel->ShowPP(false)).Join(commonPanel->ShowBP(false)).Join(commonPanel->ShowHeading(false));
    all.Append(prizes->ShowPrizes());
  } else {
    all.Append(winPanel->HideDialog()).Join(HideOpponent(*winPanel)).Join(commonPanel->ShowHeading(false));
  }
  all.Append(commonPanel->ShowMiddleStrip(false)).Append(commonPanel->ShowRematchPanel(true));
  return all;
}

Sequence PostMatchCanvas::OnlineLose() {
  Sequence all(this);
  all.Append(Decided(*losePanel, true)).Wait(1);
  all.Append(commonPanel->PlayHighScoreAnimation()).Append(commonPanel->ShowUserBattleEnhancer(false, PlayerType::NA));
  if (IsPublicMatch) {
    all.Append(UpdateWLD(Outcome::Lose)).Wait(1).Append(losePanel->HideDialog()).Wait(1);
    all.Append(HideOpponent(*losePanel)).Wait(1);
    all.Append(ShowPoints(false)).Wait(1);
    all.Append(commonPanel->ShowBP(false)).Join(commonPanel->ShowPP(false)).Join(commonPanel->ShowHeading(false));
    all.Append(commonPanel->ShowMiddleStrip(false)).Wait(0.5f);
    all.Append(losePanel->ShowTips()).Wait(3).Append(losePanel->HideTips()).Wait(1);
  } else {
    all.Append(losePanel->HideDialog()).Join(HideOpponent(*losePanel)).Join(commonPanel->ShowHeading(false));
    all.Append(commonPanel->ShowMiddleStrip(false));
  }
  all.Append(commonPanel->ShowRematchPanel(true));
  return all;
}

Sequence PostMatchCanvas::OnlineDraw() {
  Sequence all(this);
  all.Append(Undecided()).Append(commonPanel->ShowScore(true)).Wait(0.5f);
  all.Append(ShowBothPlayers()).Wait(0.5f);
  all.Append(UpdateWLD(Outcome::Draw)).Wait(0.5f).Append(drawPanel->HideDialog());
  all.Append(commonPanel->ShowHeading(false)).Join(HideOpponent(*drawPanel));
  all.Join(commonPanel->ShowUserBattleEnhancer(false, PlayerType::NA)).Wait(1);
  all.Append(commonPanel->ShowMiddleStrip(false)).Append(commonPanel->ShowRematchPanel(true));
  return all;
}

SCENE_NAMES(PostMatchCanvas, commonPanel, winPanel, losePanel, drawPanel, quoteData, win, lose, draw, playerPoints,
            battlePoints, prizes, homeButton, publicResults, leftLight, rightLight, winAudioClip)
