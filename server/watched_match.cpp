#include "server/watched_match.h"

#include <algorithm>
#include <random>
#include <utility>

#include "server/protocol/umpires_word.h"

namespace Backend {

static constexpr auto ReadyWithin = std::chrono::seconds(15);  // of the other one
static constexpr auto LongestMatch = std::chrono::minutes(15);

static bool IsDeed(int id) { return id >= MsgType_AimLine && id <= MsgType_BattleEnhancer && id != MsgType_GameResult; }

static WatchedMatch::News WinOf(bool guest) {
  return guest ? WatchedMatch::News::GuestWon : WatchedMatch::News::HostWon;
}

// Each tells it from his own side: a knock-out, or more bubbles when the time was up.
static WatchedMatch::News WinnerIn(int result, bool toldByGuest) {
  const bool won = result == 1 || result == 4, lost = result == 2 || result == 5;
  if (!won && !lost) return WatchedMatch::News::None;
  return WinOf(won == toldByGuest);
}

bool PlayersWords::SayReady() const {
  return message && message->Id() == MsgType_PlayerState &&
         message->As<Msg_PlayerState>().data._state == Controller_Network_PlayerState::GAME_GAMEPLAYREADY;
}

WatchedMatch::News WatchedMatch::Hear(bool byGuest, const PlayersWords& said, bool withUmpire, Time now) {
  if (!said.isRecord) return News::None;
  if (!said.message) return News::Refused;
  const int before = Steps(byGuest);
  const News news = Hear(byGuest, *said.message, withUmpire, now);
  if (Steps(byGuest) != before) steppedAt[byGuest] = now;
  return news;
}

WatchedMatch::News WatchedMatch::Hear(bool byGuest, const MatchMessage& message, bool withUmpire, Time now) {
  const int id = message.Id();
  const auto time = FightTime(now);
  if (umpire && time && id != MsgType_TargetBubblesPopulated) {
    const bool tooEarly = !fightsSince && IsDeed(id);
    if (tooEarly || !umpire->Hear(byGuest, message, *time)) return News::Refused;
  }
  switch (id) {
    case MsgType_PlayerData: looks[byGuest] = message.As<Msg_Looks>().data; return News::None;
    case MsgType_PlayerState: {
      const bool fights = FightBegan();
      if (!Choose(byGuest, message.As<Msg_PlayerState>().data, now)) return News::Refused;
      return FightBegan() && !fights ? News::FightBegins : News::None;
    }
    case MsgType_TargetBubblesPopulated:
      if (GoesOn()) return News::Refused;
      firstBubbles[byGuest] = message;
      dealt[byGuest] = true;
      ready[byGuest] = false;  // games take it so, too: what was said before was about the last battle
      if (dealt != std::array{true, true}) return News::None;
      Begin(withUmpire, now);
      return News::BattleStands;
    case MsgType_GameResult:
    case MsgType_Sync: {
      const auto& told = message.As<Msg_SyncData>();
      asksForEnd[byGuest] = umpire && fightsSince && (id == MsgType_GameResult || umpire->Result().value_or(0) != 0);
      if (id == MsgType_Sync) return News::None;
      sawEnd[byGuest] = told.result != 0;
      winners[byGuest] = WinnerIn(told.result, byGuest);
      if (umpire) return News::Refused;
      claims[!byGuest].reset();
      if (winners[byGuest] != WinOf(byGuest)) claims[byGuest].reset();
      else if (!claims[byGuest]) claims[byGuest] = now;
      return Decide(now);
    }
    default: return News::None;
  }
}

std::string WatchedMatch::RingsSeen(bool byGuest, Time now) const {
  const auto time = FightTime(now);
  return umpire && fightsSince && time ? umpire->RingsSeen(byGuest, *time) : "";
}

std::string WatchedMatch::TakeAnswer(bool toGuest) {
  if (!umpire || !std::exchange(asksForEnd[toGuest], false)) return "";
  knowsEnd[toGuest] = HasEnded() == true;
  return umpire->AnswerEnd(toGuest);
}

WatchedMatch::News WatchedMatch::Judge(Time now) {
  if (!umpire || decided) return News::None;
  const int result = umpire->Result().value_or(0);
  decided = result != 0;
  return now - since < Shortest ? News::None : WinnerIn(result, false);
}

std::optional<WatchedMatch::News> WatchedMatch::TakeEnd() {
  if (endTaken || !fightsSince || HasEnded() != true) return {};
  endTaken = true;
  return WinnerIn(umpire->Result().value_or(0), false);
}

std::string WatchedMatch::WordFor(bool byGuest, bool withUmpire, Time now) const {
  UmpiresWord word{.dice = dice[!byGuest]};
  if (!withUmpire) word.speakersDice = dice[byGuest];
  else if (word.rings = RingsSeen(byGuest, now); !word.rings.empty()) word.states = umpire->StatesSeen(byGuest);
  return word.ToBytes();
}

int64_t RandomDice() {
  std::random_device chance;
  return static_cast<int64_t>(uint64_t{chance()} << 32 | chance() | 1);
}

void WatchedMatch::MeetGuest(std::shared_ptr<const std::string> tableOfLooks) {
  bonuses = std::move(tableOfLooks);
  dice = {newDice(), newDice()};
  dealt = {};
  choices = {};
  looks = {};
}

bool WatchedMatch::Choose(bool byGuest, const PlayerStateData& told, Time now) {
  const bool isReady = told._state == Controller_Network_PlayerState::GAME_GAMEPLAYREADY, goesOn = GoesOn();
  if (goesOn && mayFight[byGuest]) return isReady && told.Sees(fighters[byGuest], fighters[!byGuest], seconds);
  if (!std::exchange(ready[byGuest], isReady)) readySince[byGuest] = now;
  PlayerStateData& choice = choices[byGuest];
  const bool changes = !told._characterLocked || told._characterNameID != choice._characterNameID ||
                       (!byGuest && told._gameDuration != 0 && told._gameDuration != choice._gameDuration);
  if (choice._characterLocked && !played && changes) return false;  // the gates may have shut on what he said
  if (isReady && (goesOn || dealt[byGuest])) {                      // games say it again until the fight begins
    if (!goesOn || !told.Sees(fighters[byGuest], fighters[!byGuest], seconds)) return false;
    mayFight[byGuest] = true;
    if (mayFight[!byGuest]) {
      fightsSince = now;
      played = true;
    }
  }
  const int before = choice._gameDuration;
  choice = told;
  if (told._gameDuration == 0) choice._gameDuration = before;
  return true;
}

bool WatchedMatch::GoesOn() const {
  return fought && (!fightsSince || !HasEnded().value_or(sawEnd[false] || sawEnd[true]));
}

int WatchedMatch::Steps(bool guest) const {
  const bool inBattle = dealt[guest] || (fought && !fightsSince),
             seesIt = choices[guest]._state >= Controller_Network_PlayerState::GAME_STARTANIMATIONREADY;
  return choices[guest]._characterLocked + inBattle + (inBattle && (seesIt || mayFight[guest])) + mayFight[guest];
}

bool WatchedMatch::LetsNoFightBegin(bool guest, Time now) const {
  const bool waits = (fought && !fightsSince) || dealt[!guest];
  return waits && Steps(guest) < Steps(!guest) && now - steppedAt[!guest] > ReadyWithin;
}

bool WatchedMatch::HoldsUpFight(bool guest, Time now) const {
  const bool stands = fought && !fightsSince, waits = stands || dealt[!guest];
  return LetsNoFightBegin(guest, now) || (waits && ready[!guest] && now - readySince[!guest] > ReadyWithin);
}

std::optional<float> WatchedMatch::FightTime(Time now) const {
  const std::chrono::duration<float> time = now - fightsSince.value_or(now);
  return time <= LongestMatch ? std::optional(time.count()) : std::nullopt;
}

std::optional<bool> WatchedMatch::HasEnded() const {
  return umpire ? std::optional(umpire->Result().value_or(0) != 0) : std::nullopt;
}

std::string WatchedMatch::OutcomeFor(bool guest) const {
  if (!umpire) return outcomes[guest];
  const int result = umpire->Result().value_or(0);
  const News winner = WinnerIn(result, false);
  return result == 0 ? "na" : winner == News::None ? "draw" : winner == WinOf(guest) ? "win" : "lose";
}

void WatchedMatch::Begin(bool withUmpire, Time now) {
  dealt = {};
  sawEnd = {};
  winners = {};
  claims = {};
  asksForEnd = knowsEnd = {};
  fightsSince.reset();
  fought = true;
  decided = endTaken = false;
  since = now;
  seconds = choices[0]._gameDuration;
  fighters = {choices[0]._characterNameID, choices[1]._characterNameID};
  mayFight = {};
  umpire = withUmpire ? callUmpire({choices, looks, bonuses}) : nullptr;
  const auto thrown = dice;
  if (dice[0] != 0) dice = {newDice(), newDice()};
  if (!umpire) return;
  umpire->TakeDice(thrown);
  for (bool guest : {false, true}) umpire->Hear(guest, firstBubbles[guest], 0);
}

WatchedMatch::News WatchedMatch::Decide(Time now) {
  if (!fought || decided || winners[0] != winners[1] || now - since < Shortest) return News::None;
  decided = winners[0] != News::None;
  return winners[0];
}

WatchedMatch::News WatchedMatch::Leave(bool guest, bool forGood, Time now) {
  if (mayFight != std::array{true, true}) return News::None;  // who sees no fight can't contradict
  if (umpire) {
    if (forGood) umpire->CountBubbles();  // the last shots still hit
    umpire->Leave(guest);
    asksForEnd[!guest] = HasEnded() == true && !knowsEnd[!guest];
    return Judge(now);
  }
  if (decided || !forGood) return News::None;
  for (bool winner : {!guest, guest}) {
    const auto& claimed = claims[winner];
    if (!claimed || sawEnd[!winner] || *claimed - since < Shortest) continue;
    if (winner == guest && now - *claimed < MayContradict) continue;
    decided = true;
    return WinOf(winner);
  }
  return News::None;
}

}  // namespace Backend
