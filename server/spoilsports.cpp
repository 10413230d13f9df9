#include "server/spoilsports.h"

#include <algorithm>

namespace Backend {

// What counts as how many meetings in vain
static constexpr float Together = 0.5f, QuickLook = 0.15f, MadeUpByPlaying = 2;
static constexpr float MostOfLooks = 2, MostTogether = 3.5f, Most = 6;
static constexpr std::chrono::seconds GoneAtOnce{2}, ClockOfTheChoice{28};  // with the way there
// In private rooms: longer than ten of one person's accounts, one after the other, can keep somebody from fighting.
static constexpr std::chrono::minutes HeldUpLately{15};
// Then others come first for twice as long as it took, with the way back to where one waits: they may be held up, too.
static constexpr int TimesAsLong = 2;
static constexpr std::chrono::seconds LongestOfChoice{80}, LongestOfFight{30}, WayBack{6}, ReadsResults{60};
static constexpr std::chrono::seconds LongestOfFriends{10};  // who may let each other wait for an answer
static constexpr std::chrono::seconds LooksStill{100};  // after his last look: somebody may be holding him up there
static constexpr size_t MostHeldUp = 50, MostSearchers = 50;
static constexpr Spoilsports::Seconds LongerEachTime{4}, SameTwoAgain{12}, ForgivesOne{600};

static Side WhoGaveIn(const WatchedMatch& match) {
  if (match.OutcomeFor(false) == "lose") return Side::Host;
  return match.OutcomeFor(true) == "lose" ? Side::Guest : Side::Nobody;
}

static Side UpToWhom(const Room& room, bool leaver, Spoilsports::Time now) {
  auto isLate = [&](bool guest) {
    return room.lines.IsSilent(guest, now) || room.match.HoldsUp(guest, now) || room.match.OwesGreeting(guest, now) ||
           (room.match.ComesToNothing(now) && room.match.IsAhead(!guest));
  };
  if (room.match.IsOver()) return WhoGaveIn(room.match);
  const bool othersFault = isLate(!leaver);
  if (othersFault ? isLate(leaver) : room.match.MayGo(leaver, now, ClockOfTheChoice)) return Side::Nobody;
  return leaver != othersFault ? Side::Guest : Side::Host;
}

float Spoilsports::Record::At(Time now) const { return std::max(0.0f, inVain - (now - since) / ForgivesOne); }

float Spoilsports::InVain(const std::string& name, Time now) const {
  const auto record = records.find(name);
  return record == records.end() ? 0 : record->second.At(now);
}

void Spoilsports::Count(const std::string& name, float meetings, Time now) {
  records[name] = {std::clamp(InVain(name, now) + meetings, 0.0f, Most), now};
}

const Spoilsports::Player& Spoilsports::Of(const std::string& name) const {
  static const Player neverSeen;
  const auto player = players.find(name);
  return player == players.end() ? neverSeen : player->second;
}

Spoilsports::Answerable Spoilsports::WhoAnswers(const std::string& one, const std::string& other) const {
  const std::string &first = Of(one).network, &second = Of(other).network;
  return first == second ? Answerable{one, other, true} : Answerable{first, second, false};
}

std::string Spoilsports::Answerable::Both() const { return std::min(one, other) + " " + std::max(one, other); }

void Spoilsports::SeeThemMeet(Room& room, Time now) {
  if (!room.IsPublic() || !room.HoldsTwo()) return;
  const Answerable two = WhoAnswers(room.host, room.guest);
  auto soFar = [&](const std::string& name) { return std::clamp(MostTogether - InVain(name, now), 0.0f, Together); };
  room.inVain = {soFar(two.one), soFar(two.other)};
  Count(two.one, room.inVain[0], now);
  Count(two.other, room.inVain[1], now);
}

void Spoilsports::SeeGuestTurnedAway(const Room& room, Time now) {
  if (!room.IsPublic() || !room.HoldsTwo()) return;
  const bool letHimWait = room.match.OwesGreeting(false, now);
  Settle(room, letHimWait ? 1 : 0, 0, now);
  Count(WhoAnswers(room.host, room.guest).Both(), 1, now);
  if (letHimWait) players[room.host].playsToTheEnd = false;
}

void Spoilsports::Settle(const Room& room, float ofHost, float ofGuest, Time now) {
  const Answerable two = WhoAnswers(room.host, room.guest);
  Count(two.one, ofHost - room.inVain[0], now);
  Count(two.other, ofGuest - room.inVain[1], now);
}

void Spoilsports::SeeHimGo(const Room& room, const std::string& leaver, Time now) {
  if (!room.IsPublic()) return SeePrivateMeetingEnd(room, leaver, now);
  if (!room.met && now - room.offered < GoneAtOnce)  // others may just have come for it
    for (const std::string& name : {leaver, Of(leaver).network})
      if (InVain(name, now) < MostOfLooks) Count(name, QuickLook, now);
  if (!room.HoldsTwo()) return;
  const bool wasPlayed = room.match.WasPlayedToTheEnd();
  const bool costsGems = room.bet > 0 && room.match.FightBegan();  // that is enough
  const Side spoilt = wasPlayed || costsGems ? Side::Nobody : UpToWhom(room, leaver == room.guest, now);
  const float madeUp = wasPlayed ? MadeUpByPlaying : 0;
  Settle(room, spoilt == Side::Host ? 1 : -madeUp, spoilt == Side::Guest ? 1 : -madeUp, now);
  const Answerable two = WhoAnswers(room.host, room.guest);
  for (const Side side : {Side::Host, Side::Guest})
    if ((wasPlayed || side == spoilt) && !two.areNeighbours) players[room.Name(side)].playsToTheEnd = wasPlayed;
  if (wasPlayed || !costsGems) Count(two.Both(), wasPlayed ? -madeUp : 1, now);
}

static std::chrono::seconds LongestThatCounts(const Room& room) {
  if (room.IsForFriend()) return LongestOfFriends;
  return room.match.FightBegan() ? LongestOfFight : LongestOfChoice;
}

void Spoilsports::SeePrivateMeetingEnd(const Room& room, const std::string& leaver, Time now) {
  if (!room.HoldsTwo()) return;
  const auto lasted = std::min<Time::duration>(now - room.metAt, LongestThatCounts(room));
  if (!room.match.FightBegan()) {  // either one may have let the other wait
    HoldUp(room.host, room.guest, lasted, now);
    HoldUp(room.guest, room.host, lasted, now);
  } else if (const std::string by = room.WhoBrokeOff(leaver); !by.empty()) {
    HoldUp(room.Other(by), by, lasted, now);
    if (room.match.IsOver()) players[room.Other(by)].othersFirst += ReadsResults;  // before he waits there again
  }
}

void Spoilsports::HoldUp(const std::string& player, const std::string& by, Time::duration lasted, Time now) {
  Player& him = players[player];
  std::erase_if(him.heldUp, [&](const HeldUp& one) { return now - one.at >= HeldUpLately; });
  if (him.heldUp.size() == MostHeldUp) him.heldUp.erase(him.heldUp.begin());
  him.heldUp.push_back({by, Of(by).network, now});
  him.othersFirst = now + TimesAsLong * (lasted + WayBack);
}

// By his network, and by himself: the former counts more, and the latter where they share one.
std::pair<int, int> Spoilsports::TimesHeldUp(const std::string& player, const std::string& by, Time now) const {
  std::pair<int, int> times;
  const std::string& network = Of(by).network;
  for (const HeldUp& one : Of(player).heldUp) {
    if (now - one.at >= HeldUpLately) continue;
    times.first += one.network == network;
    times.second += one.byWhom == by;
  }
  return times;
}

void Spoilsports::SeeHimLook(const std::string& player, const std::string& number, Time now) {
  if (number.empty() || Of(player).network.empty()) return;  // without a game link nobody meets anybody
  auto& there = searchers[number];
  std::erase_if(there, [&](const Searcher& one) { return one.name == player || now - one.lookedAt >= LooksStill; });
  if (there.size() == MostSearchers) there.erase(there.begin());
  there.push_back({player, now});
}

bool Spoilsports::OthersComeFirst(const Room& room, const std::string& guest, Time now) const {
  const auto there = searchers.find(room.number);
  if (there == searchers.end()) return false;
  auto waitsForOthers = [&](const std::string& player, const std::string& met) {
    if (now >= Of(player).othersFirst) return false;
    const auto times = TimesHeldUp(player, met, now);
    if (room.IsForFriend() && times.first < 2) return false;  // among friends once is an accident
    return std::ranges::any_of(there->second, [&](const Searcher& third) {
      return third.name != player && now - third.lookedAt < LooksStill && TimesHeldUp(player, third.name, now) < times;
    });
  };
  return waitsForOthers(room.host, guest) || waitsForOthers(guest, room.host);
}

Spoilsports::Seconds Spoilsports::KeptApart(const std::string& one, const std::string& other, Time now) const {
  const Answerable two = WhoAnswers(one, other);
  auto inVain = [&](const std::string& name, const std::string& answers) {
    const bool forHimself = !two.areNeighbours && Of(name).playsToTheEnd;
    return forHimself ? 0 : InVain(answers, now);
  };
  const float ofBoth = InVain(two.Both(), now);
  const float most = std::max({inVain(one, two.one), inVain(other, two.other), ofBoth});
  return std::max(std::max(0.0f, most - 1) * LongerEachTime, std::clamp(ofBoth - 1, 0.0f, 1.0f) * SameTwoAgain);
}

void Spoilsports::Forgive(Time now) {
  sweep.Go(records, [&](auto& entry) { return entry.second.At(now) <= 0; });
  sweepSearchers.Go(searchers, [&](auto& entry) { return now - entry.second.back().lookedAt >= LooksStill; });
}

}  // namespace Backend
