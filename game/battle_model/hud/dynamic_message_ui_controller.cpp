#include "game/battle_model/hud/dynamic_message_ui_controller.h"

#include "engine/motion/moves.h"
#include "game/battle_model/view/view_core.h"

using Model::HitComboType;
using Model::Model_Events;
using Model::Player;
using Model::Techniques;

void DynamicMessageUIController::OnEnable() {
  auto& events = Model_Events::Instance();
  events.OnComboPop.Add(this, &DynamicMessageUIController::OnComboPop);
  events.OnStunBreak.Add(this, &DynamicMessageUIController::OnStunBreak);
  events.OnStunned.Add(this, &DynamicMessageUIController::OnStunned);
  events.OnRevengeSuper.Add(this, &DynamicMessageUIController::OnRevengeSuper);
  events.OnBattleEnhancer.Add(this, &DynamicMessageUIController::OnBattleEnhancer);
  events.OnGameResult.Add(this, &DynamicMessageUIController::OnGameResult);
  mainPanel->opacity = techniquePanel->opacity = 0;
}

void DynamicMessageUIController::OnDisable() {
  auto& events = Model_Events::Instance();
  events.OnComboPop.Remove(this, &DynamicMessageUIController::OnComboPop);
  events.OnStunBreak.Remove(this, &DynamicMessageUIController::OnStunBreak);
  events.OnStunned.Remove(this, &DynamicMessageUIController::OnStunned);
  events.OnRevengeSuper.Remove(this, &DynamicMessageUIController::OnRevengeSuper);
  events.OnBattleEnhancer.Remove(this, &DynamicMessageUIController::OnBattleEnhancer);
  events.OnGameResult.Remove(this, &DynamicMessageUIController::OnGameResult);
}

bool DynamicMessageUIController::IsMine(Player id) const {
  auto view = View_Core::Instance();
  auto model = View_Core::Model();
  return view && model && model->gameMode != GameMode::ADVENTURE_PUZZLE &&
         view->GetPlayer(id)->LeftSide == m_LeftPlayer;
}

bool DynamicMessageUIController::HiddenFromOpponent(Player id) const {
  return id == Player::Two && View_Core::Model()->IsOnline();
}

// ---- Combos

const char* DynamicMessageUIController::DetermineReactionName(int hitCount) {
  static constexpr std::array<const char*, 14> FROM_THREE = {
      "Good!",    "Right - On!", "Cool!",      "Great!",         "Awesome!",   "Fantastic!", "Excellent!",
      "Amazing!", "Super!",      "Beautiful!", "1/3 Destroyed!", "Wonderful!", "Masterful!", "Unbelievable!"};
  if (hitCount < 3 || hitCount > 39) return "";
  if (hitCount < 17) return FROM_THREE[size_t(hitCount - 3)];
  return hitCount < 20 ? "Devastating!" : hitCount == 20 ? "FATAL!" : hitCount < 39 ? "Monster!" : "DESTROYED!";
}

static std::string ComboName(HitComboType combo) {
  switch (combo) {
    case HitComboType::RingLink: return "<color #7FF0A0>Ring-Link";
    case HitComboType::CrossLink: return "<color #FFE34D>Cross-Link";
    case HitComboType::BridgeLink: return "<color #FFA040>Bridge-Link";
    case HitComboType::CrossBridgeLink: return "<color #FF6A7C>Cross-Bridge-Link";
    default: return "";
  }
}

void DynamicMessageUIController::OnComboPop(Model::PlayerMessage message) {
  if (!IsMine(message.PlayerID)) return;
  const Techniques technique = message.ComboTechnique;
  const bool rebound =
      technique == Techniques::RSave || technique == Techniques::Suicidal || technique == Techniques::Counter;
  if (message.HitCount >= 3 && !rebound) {
    HitCountText->text = std::to_string(message.HitCount);
    HitCountComboNameText->text = ComboName(message.ComboType);
    ReactionText->text = DetermineReactionName(message.HitCount);
    Present(*mainPanel, mainTween);
  }
  if (technique != Techniques::NA) ShowTechnique(message.PlayerID, technique, message.customInfo);
}

// ---- Techniques

static std::string TechniqueName(Techniques technique, const std::string& customInfo) {
  const std::string good = "<color #7FF0A0>", bad = "<color #FF8A9A>", special = "<color #FFE34D>";
  switch (technique) {
    case Techniques::RSave: return good + "Rebound save!";
    case Techniques::RInterception: return good + "Rebound interception!";
    case Techniques::RCounter: return good + "Rebound counter!";
    case Techniques::FreeBubble: return good + "Free bubble!";
    case Techniques::StunBreak: return good + "Stun break!";
    case Techniques::Stun: return bad + "Stunned!";
    case Techniques::Suicidal: return bad + "Suicidal rebound!";
    case Techniques::Interception: return bad + "Intercepted!";
    case Techniques::Counter: return bad + "Countered!";
    case Techniques::Gift: return bad + "Gifting opponent!";
    case Techniques::SuperShotReady: return special + customInfo + "   Super-Shot Ready!";
    case Techniques::BattleEnhancerActive: return special + "Enhancer Activated!";
    default: return "";
  }
}

void DynamicMessageUIController::ShowTechnique(Player id, Techniques technique, const std::string& customInfo) {
  if (!IsMine(id)) return;
  TechniqueText->text = TechniqueName(technique, customInfo);
  Present(*techniquePanel, techniqueTween);
}

void DynamicMessageUIController::OnStunned(Player id, float, bool) { ShowTechnique(id, Techniques::Stun); }
void DynamicMessageUIController::OnStunBreak(Player id, float, Model::BubbleTypes, Model::BubbleTypes) {
  ShowTechnique(id, Techniques::StunBreak);
}

void DynamicMessageUIController::OnRevengeSuper(Player id, Model::BubbleTypes type,
                                                Model::RevengeSuperEventState state) {
  if (state != Model::RevengeSuperEventState::Available || HiddenFromOpponent(id)) return;
  const char* level = type == Model::BubbleTypes::Stunner  ? "Lv 1"
                      : type == Model::BubbleTypes::Eraser ? "Lv 3"
                                                           : "Lv 2";
  ShowTechnique(id, Techniques::SuperShotReady, level);
}

void DynamicMessageUIController::OnBattleEnhancer(float, Player id, Model::BattleEnhancerType,
                                                  Model::BattleEnhancerState state, int) {
  if (state == Model::BattleEnhancerState::Activated && !HiddenFromOpponent(id))
    ShowTechnique(id, Techniques::BattleEnhancerActive);
}

void DynamicMessageUIController::OnGameResult(Model::GameResult, bool afterFinished) {
  if (!afterFinished) return;
  mainTween.Kill();
  mainPanel->opacity = 0;
}

// Lands from above its size, stays, and fades.
void DynamicMessageUIController::Present(Group& panel, Tween& running) {
  running.Kill();
  panel.opacity = 1;
  panel.node->scale = {1.6f, 1.6f};
  Sequence show(&panel);
  show.Append(Scale(panel.node, 1, 0.2f).Ease(Ease::OutCubic));
  show.Wait(TimeToFadeOut);
  show.Append(Fade(&panel, 0, 0.25f));
  running = show;
}

SCENE_NAMES(DynamicMessageUIController, m_LeftPlayer, mainPanel, techniquePanel, HitCountText, HitCountComboNameText,
            ReactionText, TechniqueText, TimeToFadeOut)
