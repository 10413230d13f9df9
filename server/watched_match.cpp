#include "server/watched_match.h"

#include <algorithm>
#include <utility>

#include "server/protocol/match_messages.h"
#include "server/web.h"

namespace Backend {

// The length of a battle, its first bubbles, its end.
static bool MayBeginOrEnd(const std::string& text) {
  return std::ranges::any_of(std::array{MsgType_PlayerState, MsgType_TargetBubblesPopulated, MsgType_GameResult},
                             [&](MsgType id) { return text.find(std::to_string(id)) != text.npos; });
}

static int BubblesIn(const Json& message) {
  int bubbles = 0;
  for (auto ring : {"innerRing1", "middleRing1", "outerRing1"})
    for (const Json& kind : message.at(ring)) bubbles += kind != 0;
  return bubbles;
}

WatchedMatch::News WatchedMatch::Hear(bool byGuest, const std::string& text, bool forGems, Time now) try {
  if (!forGems && fought && !MayBeginOrEnd(text)) return News::None;
  const Json message = ParseJson(text);
  if (!message.is_object()) return News::None;
  RingsTold& own = rings[byGuest];
  switch (const int id = IntegerOf(message, "msg_id")) {
    case MsgType_PlayerState:
      if (text.size() <= MatchLog::Longest) fighters[byGuest] = text;
      if (!byGuest) secondsTold = IntegerOf(message.at("data"), "_gameDuration");
      return News::None;
    case MsgType_TargetBubblesPopulated:
      firstBubbles[byGuest] = text.size() <= MatchLog::Longest ? text : "";
      dealt[byGuest] = true;
      if (dealt != std::array{true, true}) return News::None;
      Begin(forGems, now);
      return News::BattleStands;
    case MsgType_Shoot:
      rings[!byGuest].shotAt++;
      own.acted = true;
      [[fallthrough]];
    case MsgType_Switch:
    case MsgType_StunBreak:
    case MsgType_RevengeSuper:
    case MsgType_BattleEnhancer:
      if (log) log->Add({std::chrono::duration<float>(now - since).count(), byGuest, text});
      return News::None;
    case MsgType_GameResult:
    case MsgType_Sync: {
      const int bubbles = BubblesIn(message);
      own.acted = true;
      const bool first = own.bubbles < 0;  // later they grow only by what hits them
      own.bubbles = first ? bubbles : std::min(bubbles, own.bubbles + std::exchange(own.shotAt, 0));
      if (id == MsgType_Sync) return News::None;
      own.sawEnd = IntegerOf(message, "result") != 0;
      if (fought && seconds > 0) timeUp = now - since >= std::chrono::seconds(seconds);
      return Decide();
    }
    default: return News::None;
  }
} catch (const std::exception&) {  // the other game won't take it for anything either
  return News::None;
}

void WatchedMatch::ForgetDealt() { dealt = {}; }

void WatchedMatch::Begin(bool forGems, Time now) {
  dealt = {};
  rings = {};
  fought = true;
  timeUp = decided = false;
  since = now;
  seconds = secondsTold;
  if (!forGems) return;
  log = std::make_shared<MatchLog>();
  for (auto& words : {fighters, firstBubbles})
    for (bool guest : {false, true}) log->Add({0, guest, words[guest]});
}

WatchedMatch::News WatchedMatch::Decide() {
  const int host = rings[0].bubbles, guest = rings[1].bubbles;
  if (!fought || !rings[0].sawEnd || !rings[1].sawEnd || std::exchange(decided, true) || host == guest)
    return News::None;
  return host > guest ? News::HostWon : News::GuestWon;
}

}  // namespace Backend
