#include "server/watched_match.h"

#include <algorithm>
#include <utility>

#include "server/protocol/match_messages.h"

namespace Backend {

static constexpr auto SecondOnTheClock = std::chrono::milliseconds(1500);
static constexpr size_t LongestAction = 1000;  // bytes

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
  const int id = IntegerOf(message, "msg_id");
  if (umpire && id != MsgType_TargetBubblesPopulated) TellUmpire(byGuest, text, message, now);
  switch (id) {
    case MsgType_PlayerState: Choose(byGuest, message.at("data")); return News::None;
    case MsgType_TargetBubblesPopulated:
      firstBubbles[byGuest] = text.size() <= LongestAction ? text : "{}";
      dealt[byGuest] = true;
      if (dealt != std::array{true, true}) return News::None;
      Begin(forGems, now);
      return News::BattleStands;
    case MsgType_Shoot:
      rings[!byGuest].shotAt++;
      own.acted = true;
      return News::None;
    case MsgType_GameResult:
    case MsgType_Sync: {
      const int bubbles = BubblesIn(message);
      own.acted = true;
      const bool first = own.bubbles < 0;  // later they grow only by what hits them
      own.bubbles = first ? bubbles : std::min(bubbles, own.bubbles + std::exchange(own.shotAt, 0));
      if (id == MsgType_Sync) return News::None;
      own.sawEnd = IntegerOf(message, "result") != 0;
      if (fought && seconds > 0) timeUp = now - since >= seconds * SecondOnTheClock;
      return Decide();
    }
    default: return News::None;
  }
} catch (const std::exception&) {  // the other game won't take it for anything either
  return News::None;
}

void WatchedMatch::MeetGuest() {
  dealt = {};
  choices = {};
}

// Once both fighters are locked the gates close, and games hear no more of it.
void WatchedMatch::Choose(bool byGuest, const Json& told) {
  constexpr int gameStarts = 5;  // from this state on nobody chooses
  auto number = [&](const char* name) { return told.contains(name) ? IntegerOf(told, name) : 0; };
  const Choice choice{number("_characterNameID"), number("_gameDuration"), told.value("_characterLocked", false)};
  if (number("_state") >= gameStarts || (choices[0].locked && choices[1].locked) || ignores(choice)) return;
  const int before = choices[byGuest].seconds;
  choices[byGuest] = choice;
  if (choice.seconds == 0) choices[byGuest].seconds = before;
}

void WatchedMatch::TellUmpire(bool byGuest, const std::string& text, const Json& message, Time now) {
  constexpr float longestMatch = 900;
  const float time = std::chrono::duration<float>(now - since).count();
  if (text.size() <= LongestAction && time <= longestMatch) umpire->Hear(byGuest, message, time);
}

std::array<int, 2> WatchedMatch::BubblesLeft() const {
  return umpire ? umpire->CountBubbles() : std::array{rings[0].bubbles, rings[1].bubbles};
}

bool WatchedMatch::Decides(int64_t pool) const {
  int64_t decided = 0;
  return !umpire || umpire->pool.compare_exchange_strong(decided, pool) || decided == pool;
}

void WatchedMatch::Begin(bool forGems, Time now) {
  dealt = {};
  rings = {};
  fought = true;
  timeUp = decided = false;
  since = now;
  seconds = choices[0].seconds;
  umpire = forGems ? callUmpire(choices) : nullptr;
  for (Choice& choice : choices) choice.locked = false;
  if (!umpire) return;
  for (bool guest : {false, true}) umpire->Hear(guest, ParseJson(firstBubbles[guest]), 0);
}

WatchedMatch::News WatchedMatch::Decide() {
  const int host = rings[0].bubbles, guest = rings[1].bubbles;
  if (!fought || !rings[0].sawEnd || !rings[1].sawEnd || std::exchange(decided, true) || host == guest)
    return News::None;
  return host > guest ? News::HostWon : News::GuestWon;
}

}  // namespace Backend
