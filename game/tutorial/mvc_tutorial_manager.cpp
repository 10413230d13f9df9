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
#include "game/player_data/analytics.h"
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
  Deal();
  MVCTutorialManager::Instance()->Say(words);
  co_await Until{[this] { return isFinished; }};
  View_Core::Model()->Feature_Powerup = Model_Core::PowerupFeatureMode::Disabled;  // one super is enough
  MVCTutorialManager::Instance()->Praise();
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
  if (goal == Goal::Super) model.Feature_Powerup = Model_Core::PowerupFeatureMode::RevengeSuper;
  DealBoard(own, model.Player1);
  DealBoard(theirs, model.Player2);
  needsBubbles = true;
}

void MVCTutorialPart::OnFrame() {
  auto model = View_Core::Model();
  if (!model || isFinished) return;
  auto& player = model->Player1;
  const bool flies = std::ranges::any_of(player.TargetBubbles, [](auto& b) { return b.BubbleType != BubbleTypes::NA; });
  if (!flies && std::exchange(needsBubbles, false)) HandOutBubbles();
  if (goal == Goal::ClearRing) isFinished = model->Player2.IsRingEmpty(Model::LaneOf(lane).ring);
  if (goal == Goal::Super && player.RevengeSuperState == RevengeSuperEventState::NA) player.SetRevengeSuperLevel(100);
}

// Always one that fits what the finger points at, so that nobody gets stuck.
void MVCTutorialPart::HandOutBubbles() {
  auto& player = View_Core::Model()->Player1;
  if (IsSuperType(player.LoadedBubble)) return;
  const BubbleTypes right = Model_Player::GetAimedAtBubble(lane, player.Opponent());
  if (!Model::IsRegularColour(right)) return;
  const bool swapped = wrongBubble != BubbleTypes::NA;
  player.LoadedBubble = swapped ? wrongBubble : right;
  if (swapped) player.SpareBubble = right;
}

void MVCTutorialPart::OnPlayerShot(float, Player who, AimTarget aim, BubbleTypes shot, BubbleTypes, BubbleTypes, bool) {
  if (who != Player::One) return;
  needsBubbles = true;
  if (aim == AimTarget::Trash) return;
  if (goal == Goal::Shoot || (goal == Goal::Super && IsSuperType(shot))) isFinished = true;
}

void MVCTutorialPart::OnComboPop(Model::PlayerMessage message) {
  if (goal == Goal::Pop && message.PlayerID == Player::One && message.HitCount >= RUN) isFinished = true;
}

bool MVCTutorialPart::WantsExchange() const {
  auto& player = View_Core::Model()->Player1;
  return (wrongBubble != BubbleTypes::NA && player.LoadedBubble == wrongBubble) || IsSuperType(player.SpareBubble);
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
  View_Core::Model()->CountdownTime = -1;  // all the time in the world
}

void MVCTutorialManager::OnStart() {
  if (Instance() == this) Start(&MVCTutorialManager::DoTutorial);
}

void MVCTutorialManager::OnLateFrame() {
  if (Instance() != this) return;
  for (auto& part : notNeeded) part->SetActive(false);
  View_Core::Instance()->GetPlayer(Player::Two)->Switcher->node->Parent()->SetActive(false);  // the skip button's place
}

Routine MVCTutorialManager::DoTutorial() {
  co_await Until{[] { return View_Core::Model()->gamePhase == GamePhase::Gameplay; }};
  for (auto& stage : BasicTutorial) co_await stage->PlayStage();
  Say("LK.Lesson.Ready");
  View_Core::Model()->SetGameEndResult(Model::GameResult::Player1_Won);  // cheers, and leads on
}

void MVCTutorialManager::Say(const std::string& words) {
  auto sheet = DemoText->node->Parent();
  sheet->SetActive(true);
  DemoText->text = LanguageManager::GetTextFormat(words);
  PunchScale(sheet, {0.12f, 0.12f}, 0.3f, 2, 0.4f);
}

void MVCTutorialManager::Praise() {
  Say("LK.Lesson.Great");
  if (stepsDone < steps.size()) {
    auto star = steps[stepsDone++];
    star->picture = stepReached;
    PunchScale(star->node, {0.9f, 0.9f}, 0.5f, 3, 0.5f);
  }
  GameAudio::sound().PlayOneShot(GameAudio::commonSounds().correctSound.Get());
}

void MVCTutorialManager::Finish() {
  Analytics::TutorialComplete(true, int(steps.size() - stepsDone), float(now.SinceScene()));
  TutorialDataManager::GoOn();
}

SCENE_NAMES(MVCTutorialPart, words, goal, lane, wrongBubble, own, theirs, settleTime)
SCENE_NAMES(MVCTutorialStage, TutorialParts)
SCENE_NAMES(MVCTutorialManager, DemoText, steps, stepReached, notNeeded, BasicTutorial, Finish)
