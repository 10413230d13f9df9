#include "server/watched_match.h"

#include <algorithm>
#include <random>
#include <utility>

#include "engine/core/read_version.h"
#include "engine/json/json_record.h"
#include "server/protocol/umpires_word.h"

namespace Backend {

using Step = WatchedMatch::Step;

// How long a game takes for each step at the most, on a slow computer and line, once both have done the one named. So
// nobody who hurries makes the other one late, and nobody can hold him up for longer than his game waits.
static constexpr struct {
  Step after;
  std::chrono::seconds within;
} Due[] = {{},
           {Step::Joined, std::chrono::seconds(10)},
           {Step::Met, std::chrono::seconds(34)},          // the choice has a clock of twenty
           {Step::Chosen, std::chrono::seconds(32)},       // gates shut, the battle is loaded
           {Step::Chosen, std::chrono::seconds(32)},       // and they open
           {Step::SeesBattle, std::chrono::seconds(15)}};  // READY, GO, and the stakes

static constexpr auto GreetsWithin = std::chrono::seconds(4);
static constexpr auto FightsWithin = std::chrono::seconds(40);  // of the choice; games give up after 45
static constexpr auto LongestMatch = std::chrono::minutes(15);

static WatchedMatch::News WinOf(bool guest) {
  return guest ? WatchedMatch::News::GuestWon : WatchedMatch::News::HostWon;
}

// Each tells it from his own side: a knock-out, or more bubbles when the time was up.
static WatchedMatch::News WinnerIn(int result, bool toldByGuest) {
  const bool won = result == 1 || result == 4, lost = result == 2 || result == 5;
  if (!won && !lost) return WatchedMatch::News::None;
  return WinOf(won == toldByGuest);
}

bool PlayersWords::SayWho() const {
  return message && message->Id() == MsgType_PlayerData && !message->As<Msg_Looks>().updateDataOnly;
}

bool PlayersWords::Fit(const std::string& version) const {
  if (!message || message->Id() != MsgType_PlayerData) return true;
  return ReadVersion(message->As<Msg_Looks>().version) == ReadVersion(version);
}

bool PlayersWords::SayReady() const {
  return message && message->Id() == MsgType_PlayerState &&
         message->As<Msg_PlayerState>().data._state == Controller_Network_PlayerState::GAME_GAMEPLAYREADY;
}

// Who may say what, and when.
bool WatchedMatch::MaySay(bool byGuest, const PlayersWords& said) const {
  const int id = said.message->Id();
  const bool isDealt = std::max(steps[0], steps[1]) >= Step::Dealt;
  if (said.SayWho()) return !BothHave(Step::Chosen);
  if (id == MsgType_PlayerData) return steps[byGuest] < Step::Chosen;  // looks, by which the battle counts
  if (id == MsgType_TargetBubblesPopulated) return steps[byGuest] == Step::Chosen && BothHave(Step::Chosen);
  const bool isOfFight = (id >= MsgType_AimLine && id <= MsgType_BattleEnhancer) || id == MsgType_Sync;
  return !isOfFight || BothHave(Step::Ready) || (FightBegan() && !isDealt);  // an end may be told late
}

WatchedMatch::News WatchedMatch::Hear(bool byGuest, const PlayersWords& said, bool withUmpire, Time now) {
  if (!said.isRecord) return News::None;
  if (!said.message) return News::Refused;
  const MatchMessage& message = *said.message;
  const int id = message.Id();
  if (BothHave(Step::Ready) && IsOver()) steps = {Step::Met, Step::Met};
  hasLasted = hasLasted || (fightsSince && now - *fightsSince >= Shortest && !IsOver());
  if (!MaySay(byGuest, said)) return News::Refused;
  if (steps[byGuest] == Step::Joined) Do(byGuest, Step::Met, now);
  const bool saysWhoAgain = said.SayWho() && std::exchange(greeted[byGuest], true);  // he has heard no answer
  if (said.SayWho() && !saysWhoAgain) greetingDue = now;
  if (const auto time = FightTime(now); umpire && fightsSince && time && id != MsgType_TargetBubblesPopulated)
    if (!umpire->Hear(byGuest, message, *time)) return News::Refused;
  switch (id) {
    case MsgType_PlayerData:
      if (!saysWhoAgain) looks[byGuest] = message.As<Msg_Looks>().data;
      return News::None;
    case MsgType_PlayerState: {
      const bool fights = FightBegan();
      if (!Choose(byGuest, message.As<Msg_PlayerState>().data, now)) return News::Refused;
      return FightBegan() && !fights ? News::FightBegins : News::None;
    }
    case MsgType_TargetBubblesPopulated:
      firstBubbles[byGuest] = message;
      Do(byGuest, Step::Dealt, now);
      if (!BothHave(Step::Dealt)) return News::None;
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

void WatchedMatch::PlayOn(Time now) const {
  const auto time = FightTime(now);
  if (umpire && fightsSince && time) umpire->PlayTo(*time);
}

std::string WatchedMatch::RingsSeen(bool byGuest, Time now) const {
  const auto time = FightTime(now);
  return umpire && fightsSince && time ? umpire->RingsSeen(byGuest, *time) : "";
}

std::string WatchedMatch::TakeAnswer(bool toGuest, bool otherIsSilent) {
  if (std::exchange(missesReady[toGuest], false) && !otherIsSilent)
    return ToJson(Msg_PlayerState{.data = choices[!toGuest]});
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

void WatchedMatch::MeetGuest(std::shared_ptr<const std::string> tableOfLooks, Time now) {
  bonuses = std::move(tableOfLooks);
  dice = {newDice(), newDice()};
  greeted = {};
  greetingDue = now;
  steps = {};
  bothSince = {now};
  choices = {};
  looks = {};
}

bool WatchedMatch::Choose(bool byGuest, const PlayerStateData& told, Time now) {
  using enum Controller_Network_PlayerState;
  PlayerStateData& choice = choices[byGuest];
  const Step done = steps[byGuest];
  const bool isReady = told._state == GAME_GAMEPLAYREADY,
             seesBattle = fought && told.Sees(fighters[byGuest], fighters[!byGuest], seconds);
  if (done == Step::Ready) {  // games say it again until the fight begins
    missesReady[byGuest] = isReady && BothHave(Step::Ready);
    return isReady && seesBattle;
  }
  const int length = told._gameDuration;  // named with each word of it: what was said before may have reached nobody
  const bool changes = !told._characterLocked || told._characterNameID != choice._characterNameID ||
                       (!byGuest && length != choice._gameDuration);
  if (done >= Step::Chosen && changes) return false;  // the gates may have shut on what he said
  const bool sees = told._state >= GAME_STARTANIMATIONREADY;
  if (done < Step::Dealt && told._characterLocked && sees) return false;  // it doesn't stand yet
  if (told._characterLocked && !byGuest && length <= 0) return false;     // nobody fights without a clock

  Step next = done >= Step::Dealt ? done : told._characterLocked ? Step::Chosen : Step::Met;
  if (done >= Step::Dealt) {  // what he said before that was about the last battle
    if ((done == Step::SeesBattle && !sees) || (isReady && !(BothHave(Step::Dealt) && seesBattle))) return false;
    next = isReady ? Step::Ready : sees ? Step::SeesBattle : done;
  }
  Do(byGuest, next, now);
  if (BothHave(Step::Ready)) {
    fightsSince = now;
    played = true;
  }
  choice = told;
  return true;
}

void WatchedMatch::Do(bool guest, Step step, Time now) {
  const auto before = size_t(std::min(steps[0], steps[1]));
  const bool otherWaits = IsAhead(!guest), isAhead = IsAhead(guest);
  steps[guest] = step;
  for (auto both = before + 1; both <= size_t(std::min(steps[0], steps[1])); both++) bothSince[both] = now;
  if (otherWaits && !IsAhead(!guest)) waited[!guest] += now - aheadSince[!guest];
  if (!isAhead && IsAhead(guest)) aheadSince[guest] = now;
  if (before < size_t(Step::Chosen) && BothHave(Step::Chosen)) waited = {};  // before, each may take his time
}

bool WatchedMatch::IsOver() const { return fightsSince && HasEnded().value_or(sawEnd[false] || sawEnd[true]); }

// Knocked out by his own word, with a good part of his rings left.
bool WatchedMatch::WasGivenUp() const {
  constexpr int few = 5;
  const int result = umpire ? umpire->Result().value_or(0) : 0;
  return (result == 1 || result == 2) && umpire->CountBubbles()[result == 1] > few;
}

bool WatchedMatch::WasPlayedToTheEnd() const {
  return playedBefore ||
         (hasLasted && !WasGivenUp() && HasEnded().value_or(decided || (sawEnd[false] && sawEnd[true])));
}

bool WatchedMatch::HoldsUp(bool guest, Time now) const {
  if (OwesGreeting(guest, now, GreetsWithin)) return true;
  const auto next = size_t(steps[guest]) + 1;
  const bool mayHaveEnough = played && next <= size_t(Step::Chosen);  // of fighting this one
  if (!IsAhead(!guest) || mayHaveEnough) return false;
  return now - bothSince[size_t(Due[next].after)] > Due[next].within;
}

bool WatchedMatch::HasWaited(bool guest, Time now, std::chrono::seconds longEnough) const {
  if (!IsAhead(guest)) return false;
  return std::max(now - bothSince[size_t(steps[!guest])], waited[guest] + (now - aheadSince[guest])) > longEnough;
}

bool WatchedMatch::ComesToNothing(Time now) const {
  return BothHave(Step::Chosen) && !BothHave(Step::Ready) && now - bothSince[size_t(Step::Chosen)] > FightsWithin;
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
  playedBefore = WasPlayedToTheEnd();
  sawEnd = {};
  winners = {};
  claims = {};
  asksForEnd = knowsEnd = {};
  fightsSince.reset();
  hasLasted = false;
  fought = true;
  decided = endTaken = false;
  since = now;
  seconds = choices[0]._gameDuration;
  fighters = {choices[0]._characterNameID, choices[1]._characterNameID};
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
  if (!fightsSince) return News::None;  // who sees no fight can't contradict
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
