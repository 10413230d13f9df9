#include "game/battle_model/model/peer_action.h"

#include "game/battle_model/model/match_recorder.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/ring_lane.h"

namespace Model {

static bool IsAim(int n) {
  return (n >= static_cast<int>(AimTarget::NA) && n <= static_cast<int>(AimTarget::Opponent_Hit)) ||
         n == static_cast<int>(AimTarget::Cancel);
}
static bool IsHeld(int n) {  // what a player can have in hand
  const BubbleTypes kind{n};
  return n >= 0 && n < BUBBLE_TYPE_COUNT && kind != BubbleTypes::Ink && !IsArmour(kind);
}
static bool IsShot(int aim, int bubble) {
  const AimTarget target{aim};
  return IsHeld(bubble) && BubbleTypes{bubble} != BubbleTypes::NA &&
         (IsRingAim(target) || target == AimTarget::Trash || target == AimTarget::Opponent_Hit);
}
static bool IsEnhancer(int type, int state) {
  return type >= 0 && type <= static_cast<int>(BattleEnhancerType::Stun_Break_Disabler) && state >= 0 &&
         state <= static_cast<int>(BattleEnhancerState::Expired);
}

// Shots may arrive in a bunch, but nobody shoots more often than their fighter loads.
static bool CanHaveLoaded(const Model_Player& player) {
  constexpr float bunch = 4;
  const int shots = player.ScoreCard.bubblesFired + player.ScoreCard.bubblesTrashed;
  return static_cast<float>(shots) < bunch + player.model.GameTime / player.FullReloadTime;
}

static bool ApplyEnhancer(Model_Player& player, BattleEnhancerType type, int level, BattleEnhancerState state) {
  if (state < player.battleEnhancerState) return false;  // one for each match
  player.battleEnhancerType = type;
  player.battleEnhancerLevel = level;
  if (player.battleEnhancerState == BattleEnhancerState::Ready && state == BattleEnhancerState::Activated) {
    player.TryEquipBattleEnhancer = true;
  } else if (player.battleEnhancerState == BattleEnhancerState::Activated && state == BattleEnhancerState::Expired) {
    player.battleEnhancerTimeLeft = 0;
  } else {
    player.battleEnhancerState = state;
  }
  return true;
}

static bool ApplySuper(Model_Player& player, BubbleTypes bubble, RevengeSuperEventState state) {
  constexpr float fullEnough = 50;  // the meter here may lag behind theirs
  if (!IsSuperType(bubble)) return false;
  if (state == RevengeSuperEventState::Animating) {  // each one stops the match for a while
    if (player.RevengeSuperState != RevengeSuperEventState::Loaded) return false;
    player.RevengeSuperAnimate(bubble);
  } else if (state == RevengeSuperEventState::Loaded) {
    if (player.RevengeSuperLevel() < fullEnough) return false;
    player.RevengeSuperType = bubble;
    player.RevengeSuper_Equip();
  }
  return true;
}

static bool Apply(Model_Core& model, const PeerAction& action) {
  Model_Player& player = model.Player2;
  const auto [a, b, c, d] = action.numbers;
  const GamePhase phase = action.kind == PeerAction::Kind::FirstBubbles ? GamePhase::Setup
                          : action.kind == PeerAction::Kind::InkShot    ? GamePhase::Ending
                                                                        : GamePhase::Gameplay;
  if (model.gamePhase != phase) return false;
  switch (action.kind) {
    case PeerAction::Kind::FirstBubbles:
      if (!IsHeld(a) || !IsHeld(b)) return false;
      player.LoadedBubble = BubbleTypes{a};
      player.SpareBubble = BubbleTypes{b};
      player.IsReady = true;
      return true;
    case PeerAction::Kind::Aim:
      if (!IsAim(a)) return false;
      player.SetAimTarget(AimTarget{a});
      return true;
    case PeerAction::Kind::Shot:
      if (!IsShot(a, b) || !IsHeld(c) || !IsHeld(d) || !CanHaveLoaded(player)) return false;
      if (BubbleTypes{b} == BubbleTypes::Stunner && player.StunnedTime > 0) model.Log("Stunned time issue!");
      player.SetAimTarget(AimTarget{a});
      player.SpareBubble = BubbleTypes{d};
      player.Shoot(BubbleTypes{b}, BubbleTypes{c}, false, 0);
      return true;
    case PeerAction::Kind::Switch:
      if (!IsHeld(a) || !IsHeld(b)) return false;
      player.LoadedBubble = BubbleTypes{b};  // as it was before, so that the switch ends where theirs did
      player.SpareBubble = BubbleTypes{a};
      player.Switch(true);
      return true;
    case PeerAction::Kind::StunBreak:
      if (!IsHeld(a) || !IsHeld(b) || !(action.value >= 0 && action.value <= 100)) return false;
      if (player.StunnedTime > 0) {
        player.BreakStun(action.value, BubbleTypes{a}, BubbleTypes{b});
      } else {  // not stunned here: then it doesn't stop the match either
        player.SetRevengeSuperLevel(action.value);
        player.LoadedBubble = BubbleTypes{a};
        player.SpareBubble = BubbleTypes{b};
      }
      return true;
    case PeerAction::Kind::RevengeSuper: return ApplySuper(player, BubbleTypes{a}, RevengeSuperEventState{b});
    case PeerAction::Kind::BattleEnhancer:
      return IsEnhancer(a, c) && ApplyEnhancer(player, BattleEnhancerType{a}, b, BattleEnhancerState{c});
    case PeerAction::Kind::InkShot:
      if (model.RozAzOr_Player != &player || !(action.value >= 0 && action.value <= 10)) return false;
      model.RozAzOr_TimeRemaining = std::min(action.value, model.RozAzOr_TimeRemaining + 1) + 0.02f;
      player.ShootRozAzOr();
      return true;
    case PeerAction::Kind::RingSlot: {
      Ring ring = player.GetRing(a);
      const bool known = c >= 0 && c < BUBBLE_TYPE_COUNT && BubbleTypes{c} != BubbleTypes::Ink;
      if (b < 0 || b >= static_cast<int>(ring.size()) || !known) return false;
      ring[b].SetKind(BubbleTypes{c});
      return true;
    }
    case PeerAction::Kind::Result:
      if (a < 0 || a > static_cast<int>(GameResult::Timeout_Draw) || !model.agreement) return false;
      model.agreement->Hear(Mirrored(GameResult{a}), action.value);
      return true;
  }
  return false;
}

bool ApplyPeerAction(Model_Core& model, const PeerAction& action) {
  if (model.recorder) model.recorder->Received(action);
  return Apply(model, action);
}

}  // namespace Model
