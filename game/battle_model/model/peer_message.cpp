#include "game/battle_model/model/peer_message.h"

#include <algorithm>

#include "game/battle_model/model/board_size.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/battle_model/model/match_clock.h"
#include "game/foundation/character_name_id.h"

namespace Model {

static_assert(Msg_SyncData::Slots == std::array<size_t, 3>{Model_Constants::InnerRingSize,
                                                           Model_Constants::MiddleRingSize,
                                                           Model_Constants::OuterRingSize});

std::optional<PeerAction> ActionIn(const MatchMessage& message) {
  using Kind = PeerAction::Kind;
  auto holds = [&](Kind kind) {
    const auto& held = message.As<Msg_SwitchState>();
    return PeerAction{kind, {held.loadedBubble, held.spareBubble}, held.revengeSuperLevel};
  };
  switch (message.Id()) {
    case MsgType_TargetBubblesPopulated: return holds(Kind::FirstBubbles);
    case MsgType_Switch: return holds(Kind::Switch);
    case MsgType_StunBreak: return holds(Kind::StunBreak);
    case MsgType_AimLine: return PeerAction{Kind::Aim, {message.As<Msg_Int>().value}};
    case MsgType_Shoot: {
      const auto& shot = message.As<Msg_Shoot>();
      return PeerAction{
          Kind::Shot, {shot.aimTarget, shot.shotBubble, shot.loadedBubble, shot.spareBubble}, float(shot.draws)};
    }
    case MsgType_RevengeSuper: {
      const auto& super = message.As<Msg_RevengeSuper>();
      return PeerAction{Kind::RevengeSuper, {super.bubbleType, super.state}};
    }
    case MsgType_BattleEnhancer: {
      const auto& enhancer = message.As<Msg_BattleEnhancer>();
      return PeerAction{Kind::BattleEnhancer, {enhancer.type, enhancer.level, enhancer.state}};
    }
    case MsgType_RozAzOr: return PeerAction{.kind = Kind::InkShot, .value = message.As<Msg_Float>().value};
    case MsgType_GameResult: {
      const auto& end = message.As<Msg_SyncData>();
      return PeerAction{Kind::Result, {end.result}, end.gameTime};
    }
    default: return {};
  }
}

static bool MayBeChosen(const PlayerStateData& choice) {
  const CharacterNameID fighter{choice._characterNameID};
  const bool boss = fighter == CharacterNameID::SPECIAL_UFA || fighter == CharacterNameID::SPECIAL_SHIN_UFA;
  const auto& lengths = Model_Constants::GameDurationOptions;
  const int length = choice._gameDuration;
  return !NameOf(fighter).empty() && fighter != CharacterNameID::UNKNOWN && !boss &&
         (length == 0 || (length > 0 && std::ranges::count(lengths, length)));
}

static bool IsAgainstRules(const MatchMessage& message) {
  if (message.Id() == MsgType_PlayerState) return !MayBeChosen(message.As<Msg_PlayerState>().data);
  if (message.Id() != MsgType_TargetBubblesPopulated) return false;
  const auto& dealt = message.As<Msg_SwitchState>();
  return !IsRegularColour(BubbleTypes{dealt.loadedBubble}) || !IsRegularColour(BubbleTypes{dealt.spareBubble});
}

SET_HOOK(isAgainstRules, IsAgainstRules)

}  // namespace Model
