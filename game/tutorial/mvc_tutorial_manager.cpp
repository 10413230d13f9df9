#include "game/tutorial/mvc_tutorial_manager.h"

#include "engine/core/clock.h"
#include "engine/motion/moves.h"
#include "game/battle_model/model/ring_lane.h"
#include "game/battle_model/view/match_rules.h"
#include "game/battle_model/view/view_core.h"
#include "game/battle_model/view/view_whirlpool.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/tutorial/tutorial_data_manager.h"

using Model::AimTarget;
using Model::BubbleTypes;
using Model::GamePhase;
using Model::Model_Core;
using Model::Model_Player;
using Model::Player;
using Model::RevengeSuperEventState;

static constexpr int RUN = 3;  // bubbles at once that count

// ---- A part

void MVCTutorialPart::OnEnable() {
  isFinished = false;
  auto& events = Model::Model_Events::Instance();
  Listen(events.OnPlayerShot, &MVCTutorialPart::OnPlayerShot);
  Listen(events.OnComboPop, &MVCTutorialPart::OnComboPop);
}

Routine MVCTutorialPart::PlayPart() {
  auto& lesson = *MVCTutorialManager::Instance();
  lesson.Say(ShowDemoText ? words : "");
  lesson.NowYouTry->SetActive(ShowNowYouTryButton);
  if (ShowFlash) Fade(lesson.FadeEffect.Get(), 0, 2.5f).From(1.0f);
  if (ResetModel) co_await View_Core::Instance()->ChangeFighters(HumanPlayer, CPUPlayer);
  Deal();
  if (WaitTime > 0) {
    co_await Seconds{WaitTime};
    co_return;
  }
  co_await Until{[this] { return isFinished; }};
  View_Core::Model()->Feature_Powerup = Model_Core::PowerupFeatureMode::Disabled;  // one super is enough
  if (goal == Goal::None) co_return;
  lesson.Praise();
  co_await Seconds{settleTime};
}

static void DealBoard(const Model::JSONGridData& grid, Model_Player& player) {
  if (grid.ring_1.empty()) return;
  Model::PopulateGrid(grid, player, false);
  auto side = View_Core::Instance()->GetPlayer(player.ID);
  side->BridgeManager->Reset();
  side->LoadBubbles();
}

void MVCTutorialPart::Deal() {
  auto& model = *View_Core::Model();
  model.CountdownTime = -1;  // all the time in the world
  if (bringsSuper) model.Feature_Powerup = Model_Core::PowerupFeatureMode::RevengeSuper;
  DealBoard(own, model.Player1);
  DealBoard(theirs, model.Player2);
  needsBubbles = goal != Goal::None;
}

void MVCTutorialPart::OnFrame() {
  auto model = View_Core::Model();
  if (!model || isFinished) return;
  auto& player = model->Player1;
  const bool flies = std::ranges::any_of(player.TargetBubbles, [](auto& b) { return b.BubbleType != BubbleTypes::NA; });
  if (!flies && std::exchange(needsBubbles, false)) HandOutBubbles();
  isFinished = IsReached();
  if (bringsSuper && player.RevengeSuperState == RevengeSuperEventState::NA) player.SetRevengeSuperLevel(100);
}

bool MVCTutorialPart::IsReached() const {
  const Model_Player& opponent = View_Core::Model()->Player2;
  return (goal == Goal::ClearRing && opponent.IsRingEmpty(Model::LaneOf(lane).ring)) ||
         (goal == Goal::ClearBoard && opponent.BubbleCount() == 0);
}

// Always one that fits what the finger points at, so that nobody gets stuck.
void MVCTutorialPart::HandOutBubbles() {
  auto& player = View_Core::Model()->Player1;
  if (IsSuperType(player.LoadedBubble)) return;
  const BubbleTypes right = Model_Player::GetAimedAtBubble(lane, player.Opponent());
  if (!Model::IsRegularColour(right)) return;
  const bool swapped = wrongBubble != BubbleTypes::NA;
  player.LoadedBubble = swapped ? wrongBubble : right;
  if (swapped) player.SpareBubble = bringsSuper ? wrongBubble : right;
}

void MVCTutorialPart::OnPlayerShot(float, Player who, AimTarget aim, BubbleTypes shot, BubbleTypes, BubbleTypes, bool) {
  if (who != Player::One) return;
  needsBubbles = goal != Goal::None;
  if (goal == (aim == AimTarget::Trash ? Goal::Trash : Goal::Shoot)) isFinished = true;
}

void MVCTutorialPart::OnComboPop(Model::PlayerMessage message) {
  if (goal == Goal::Pop && message.PlayerID == Player::One && message.HitCount >= RUN) isFinished = true;
}

bool MVCTutorialPart::WantsExchange() const {
  auto& player = View_Core::Model()->Player1;
  return (player.LoadedBubble == wrongBubble && player.SpareBubble != wrongBubble) || IsSuperType(player.SpareBubble);
}

bool MVCTutorialPart::WantsClam() const {
  return View_Core::Model()->Player1.RevengeSuperState == RevengeSuperEventState::Available;
}

// ---- Stages

Routine MVCTutorialStage::PlayStage() {
  for (auto& part : TutorialParts) part->node->SetActive(false);
  for (auto& part : TutorialParts) {
    part->node->SetActive(true);
    MVCTutorialPart::CurrentTutorialPart = part;
    co_await part->PlayPart();
    MVCTutorialPart::CurrentTutorialPart = Ref<MVCTutorialPart>();
    part->node->SetActive(false);
  }
}

// ---- The lesson

static Global<Ref<MVCTutorialManager>> instance;

MVCTutorialManager* MVCTutorialManager::Instance() { return instance.value.Get(); }

void MVCTutorialManager::OnCreate() {
  if (Character_GlobalInfo::gameMode != GameMode::TUTORIAL || FindFirst<MatchRules>(true)) return Destroy(node);
  instance = Ref<MVCTutorialManager>(this);
}

void MVCTutorialManager::OnStart() {
  if (Instance() == this) Start(DoTutorial(BasicTutorial));
}

void MVCTutorialManager::OnLateFrame() {
  if (Instance() != this) return;
  for (auto& part : notNeeded) part->SetActive(false);
  View_Core::Instance()->GetPlayer(Player::Two)->Switcher->node->Parent()->SetActive(false);  // the skip button's place
}

Routine MVCTutorialManager::DoTutorial(std::vector<Ref<MVCTutorialStage>> stages) {
  co_await Until{[] { return View_Core::Model()->gamePhase == GamePhase::Gameplay; }};
  for (auto& stage : stages) co_await stage->PlayStage();
  Say("");
  View_Core::Model()->SetGameEndResult(Model::GameResult::Player1_Won);  // unless it has won by itself; leads on
}

void MVCTutorialManager::Say(const std::string& words) {
  auto sheet = DemoText->node->Parent();
  sheet->SetActive(!words.empty());
  DemoText->text = LanguageManager::GetTextFormat(words);
  PunchScale(sheet, {0.12f, 0.12f}, 0.3f, 2, 0.4f);
}

void MVCTutorialManager::Praise() {
  Say(stepsDone + 1 < steps.size() ? "LK.Lesson.Great" : "LK.Lesson.Ready");
  if (stepsDone < steps.size()) {
    auto star = steps[stepsDone++];
    star->picture = stepReached;
    PunchScale(star->node, {0.9f, 0.9f}, 0.5f, 3, 0.5f);
  }
  GameAudio::sound().PlayOneShot(GameAudio::commonSounds().correctSound.Get());
}

void MVCTutorialManager::ClickedNowYouTry() {
  if (auto part = MVCTutorialPart::CurrentTutorialPart.value.Get()) part->isFinished = true;
  NowYouTry->SetActive(false);
}

void MVCTutorialManager::Leave() { TutorialDataManager::GoOn(); }

SCENE_NAMES(MVCTutorialPart, ShowFlash, ShowDemoText, ShowNowYouTryButton, words, ResetModel, HumanPlayer, CPUPlayer,
            own, theirs, wrongBubble, bringsSuper, WaitTime, goal, lane, settleTime)
SCENE_NAMES(MVCTutorialStage, TutorialParts)
SCENE_NAMES(MVCTutorialManager, DemoText, NowYouTry, FadeEffect, steps, stepReached, notNeeded, BasicTutorial,
            ClickedNowYouTry, Leave)
