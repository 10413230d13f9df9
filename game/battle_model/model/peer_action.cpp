#include "game/battle_model/model/peer_action.h"

#include "game/battle_model/model/match_recorder.h"
#include "game/battle_model/model/match_setup.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/ring_lane.h"

namespace Model {

static bool IsAim(int n) {
  return (n >= static_cast<int>(AimTarget::NA) && n <= static_cast<int>(AimTarget::Opponent_Hit)) ||
         n == static_cast<int>(AimTarget::Cancel);
}
static bool IsDrawn(int n) { return IsRegularColour(BubbleTypes{n}) || BubbleTypes{n} == BubbleTypes::Rainbow; }
static bool IsHeld(int n, const Model_Player& player) {
  return IsDrawn(n) || (IsSuperType(BubbleTypes{n}) && player.RevengeSuperType == BubbleTypes{n});
}
static bool LiesInRings(BubbleTypes kind) {
  return kind == BubbleTypes::NA || IsRegularColour(kind) || kind == BubbleTypes::Rainbow || IsArmour(kind);
}

// What games tell of an enhancer and of a special bubble, each once: what it is, and the state here in which it can
// come. One enhancer serves a match, and nothing takes it back.
template <class State> struct Step {
  State told;
  std::initializer_list<State> after;
};
template <class State> static bool Follows(std::initializer_list<Step<State>> steps, State told, State here) {
  return std::ranges::any_of(
      steps, [&](const Step<State>& step) { return step.told == told && std::ranges::count(step.after, here); });
}

static bool ApplyEnhancer(Model_Player& player, BattleEnhancerType type, int level, BattleEnhancerState state) {
  using enum BattleEnhancerState;
  const bool begun = player.TryEquipBattleEnhancer || player.battleEnhancerState != Ready;
  const auto here = begun ? std::max(player.battleEnhancerState, Activated) : Ready;
  if (type == BattleEnhancerType::NA || NameOf(type).empty() || (begun && type != player.battleEnhancerType) ||
      !Follows({{Activated, {Ready}}, {Expired, {Activated, Expired}}}, state, here))
    return false;
  if (state == Activated) {
    player.battleEnhancerType = type;
    player.battleEnhancerLevel = level;
    player.TryEquipBattleEnhancer = true;
    if (type == BattleEnhancerType::Rapid_Rainbow) player.Account.Give(BubbleTypes::Rainbow);
  } else {
    player.battleEnhancerTimeLeft = 0;
    if (player.battleEnhancerState == Ready) player.battleEnhancerState = Expired;
  }
  return true;
}

// It flies only when it was loaded before, and stops the match for a while.
static bool ApplySuper(Model_Player& player, BubbleTypes bubble, RevengeSuperEventState state, bool judged) {
  using enum RevengeSuperEventState;
  if (!IsSuperType(bubble) ||
      !Follows({{Loaded, {NA, Available, Loaded}}, {Animating, {Loaded}}}, state, player.RevengeSuperState))
    return false;
  if (state == Animating) {
    if (player.RevengeSuperType != bubble || !MayFly(bubble, player.AimTarget())) return false;
    if (!judged && !player.Account.PaysSpecialShot(player)) return false;
    if (player.LoadedBubble != bubble) player.SpareBubble = std::exchange(player.LoadedBubble, bubble);
    player.RevengeSuperAnimate(bubble);
  } else {
    if (!judged && !player.Account.MayLoad(player, bubble)) return false;
    player.RevengeSuperType = bubble;
    player.RevengeSuper_Equip();
  }
  return true;
}

static bool BreakStun(Model_Player& player, BubbleTypes loaded, BubbleTypes spare, float meter, bool judged) {
  if (!(meter >= 0 && meter <= 100)) return false;
  if (!judged && player.StunnedTime > 0 && !player.Account.PaysStunBreak(player)) return false;
  if (player.StunnedTime > 0) {
    player.BreakStun(meter, loaded, spare);
  } else {  // not stunned here: then it doesn't stop the match either
    player.SetRevengeSuperLevel(std::min(meter, player.RevengeSuperLevel()));
    player.LoadedBubble = loaded;
    player.SpareBubble = spare;
  }
  return true;
}

static bool HearEnd(Model_Core& model, GameResult told, const PeerAction& action) {
  if (!model.agreement || told < GameResult::NA || told > GameResult::Timeout_Draw) return false;
  if (action.judged) model.agreement->Obey(Mirrored(told), action.value);
  else if (model.gamePhase == GamePhase::Gameplay) model.agreement->Hear(Mirrored(told), action.value);
  return true;
}

static bool Apply(Model_Core& model, const PeerAction& action, Player who) {
  if (action.kind == PeerAction::Kind::Result) return HearEnd(model, GameResult{action.numbers[0]}, action);
  Model_Player& player = model.GetPlayer(who);
  const auto [a, b, c, d] = action.numbers;
  const GamePhase phase = action.kind == PeerAction::Kind::FirstBubbles ? GamePhase::Setup
                          : action.kind == PeerAction::Kind::InkShot    ? GamePhase::Ending
                                                                        : GamePhase::Gameplay;
  if (model.gamePhase != phase) return false;
  const bool withHands = action.kind == PeerAction::Kind::Shot || action.kind == PeerAction::Kind::Switch ||
                         action.kind == PeerAction::Kind::StunBreak || action.kind == PeerAction::Kind::RevengeSuper;
  if (withHands && player.RevengeSuperState == RevengeSuperEventState::Animating) player.FireRevengeSuper();  // it has
  switch (action.kind) {
    case PeerAction::Kind::FirstBubbles:
      if (!IsRegularColour(BubbleTypes{a}) || !IsRegularColour(BubbleTypes{b})) return false;
      if (player.Dice) {
        PopulateTargetBubbles(player);
      } else {
        player.LoadedBubble = BubbleTypes{a};
        player.SpareBubble = BubbleTypes{b};
        player.IsReady = true;
      }
      player.Account.Open(player);
      return true;
    case PeerAction::Kind::Aim:
      if (!IsAim(a)) return false;
      player.SetAimTarget(AimTarget{a});
      return true;
    case PeerAction::Kind::Shot:
      if (!IsDrawn(b) || !MayFly(BubbleTypes{b}, AimTarget{a}) || !IsDrawn(c) ||
          !(IsDrawn(d) || IsSuperType(BubbleTypes{d})) || !(action.value >= 0 && action.value < 1e6f))
        return false;
      if (!action.judged &&
          !player.Account.PaysShot(player, BubbleTypes{b}, BubbleTypes{d}, static_cast<int>(action.value)))
        return false;
      player.SetAimTarget(AimTarget{a});
      player.Draws = static_cast<int>(action.value);
      player.SpareBubble = BubbleTypes{d};
      player.Shoot(BubbleTypes{b}, BubbleTypes{c}, false, 0);
      return true;
    case PeerAction::Kind::Switch:
      if (!IsHeld(a, player) || !IsHeld(b, player)) return false;
      player.LoadedBubble = BubbleTypes{b};  // as it was before, so that the switch ends where theirs did
      player.SpareBubble = BubbleTypes{a};
      player.Switch(true);
      return true;
    case PeerAction::Kind::StunBreak:
      return IsDrawn(a) && IsDrawn(b) && BreakStun(player, BubbleTypes{a}, BubbleTypes{b}, action.value, action.judged);
    case PeerAction::Kind::RevengeSuper:
      return ApplySuper(player, BubbleTypes{a}, RevengeSuperEventState{b}, action.judged);
    case PeerAction::Kind::BattleEnhancer:
      return ApplyEnhancer(player, BattleEnhancerType{a}, b, BattleEnhancerState{c});
    case PeerAction::Kind::InkShot:
      if (model.RozAzOr_Player != &player || !(action.value >= 0 && action.value <= 10)) return false;
      model.RozAzOr_TimeRemaining = std::min(action.value, model.RozAzOr_TimeRemaining + 1) + 0.02f;
      player.ShootRozAzOr();
      return true;
    case PeerAction::Kind::RingSlot: {
      Ring ring = (d == 0 ? player : model.Player1).GetRing(a);
      if (b < 0 || b >= static_cast<int>(ring.size()) || !LiesInRings(BubbleTypes{c})) return false;
      ring[b].SetKind(BubbleTypes{c});
      return true;
    }
    case PeerAction::Kind::Result: break;
  }
  return false;
}

bool ApplyPeerAction(Model_Core& model, const PeerAction& action, Player who) {
  if (model.recorder) model.recorder->Received(action);
  return Apply(model, action, who);
}

}  // namespace Model
