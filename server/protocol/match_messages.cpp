#include "server/protocol/match_messages.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/core/json_depth.h"
#include "engine/json/json_record.h"
#include "server/protocol/message_length.h"

using MessageJson = nlohmann::json;

// Limits for one message. Its JSON names are counted by their colons, without parsing. Only profiles may be long.
constexpr auto MostNames = 100;
constexpr size_t LongestExceptProfile = 1000;

static bool IsInRange(float number) { return std::abs(number) < 1e6f; }  // false for infinity and NaN

static bool IsValid(const Msg_Int&) { return true; }
static bool IsValid(const Msg_Float& message) { return IsInRange(message.value); }
static bool IsValid(const Msg_Looks&) { return true; }
static bool IsValid(const Msg_PlayerState& message) { return !NameOf(message.data._state).empty(); }
static bool IsValid(const Msg_SwitchState& message) { return IsInRange(message.revengeSuperLevel); }
static bool IsValid(const Msg_Shoot& message) { return IsInRange(message.gameTime); }
static bool IsValid(const Msg_SyncData& message) {
  constexpr int lastResult = 6, mostKinds = 100;
  const auto& [inner, middle, outer] = Msg_SyncData::Slots;
  for (auto [ring, slots] :
       {std::pair(&message.innerRing1, inner), {&message.middleRing1, middle}, {&message.outerRing1, outer}})
    if (ring->size() != slots || !std::ranges::all_of(*ring, [](int kind) { return kind >= 0 && kind < mostKinds; }))
      return false;
  return IsInRange(message.gameTime) && message.result >= 0 && message.result <= lastResult;
}
static bool IsValid(const Msg_RevengeSuper&) { return true; }
static bool IsValid(const Msg_BattleEnhancer& message) { return IsInRange(message.timeStamp); }

template <class Record> static std::optional<MatchMessage> RecordIn(const MessageJson& json) {
  Record record;
  ReadJson(json, [&](Reader& from) { ReadValue(from, record); });
  if (!IsValid(record)) return {};
  MatchMessage message{std::move(record)};
  return isAgainstRules(message) ? std::nullopt : std::optional(std::move(message));
}

std::optional<MatchMessage> ReadMatchMessage(std::string_view text) try {
  if (text.size() > LongestMessage || std::ranges::count(text, ':') > MostNames || IsTooDeep(text)) return {};
  const auto json = MessageJson::parse(text, nullptr, false);
  if (!json.is_object()) return {};
  NFIRequest kind;
  ReadJson(json, [&](Reader& from) { ReadValue(from, kind); });
  if (text.size() > LongestExceptProfile && kind.msg_id != MsgType_PlayerData) return {};
  switch (kind.msg_id) {
    case MsgType_MultiplayerState:
    case MsgType_AimLine:
    case MsgType_Score:
    case MsgType_SendMessage: return RecordIn<Msg_Int>(json);
    case MsgType_RozAzOr: return RecordIn<Msg_Float>(json);
    case MsgType_PlayerData: return RecordIn<Msg_Looks>(json);
    case MsgType_PlayerState: return RecordIn<Msg_PlayerState>(json);
    case MsgType_TargetBubblesPopulated:
    case MsgType_Switch:
    case MsgType_StunBreak: return RecordIn<Msg_SwitchState>(json);
    case MsgType_Shoot: return RecordIn<Msg_Shoot>(json);
    case MsgType_GameResult:
    case MsgType_Sync: return RecordIn<Msg_SyncData>(json);
    case MsgType_RevengeSuper: return RecordIn<Msg_RevengeSuper>(json);
    case MsgType_BattleEnhancer: return RecordIn<Msg_BattleEnhancer>(json);
    default: return MatchMessage{kind};
  }
} catch (const std::runtime_error&) {  // a value has the wrong type
  return {};
}
