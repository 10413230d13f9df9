#include "server/spoilsports.h"

#include <algorithm>

namespace Backend {

static constexpr float QuickLook = 0.15f, MadeUpByPlaying = 2;  // meetings in vain
static constexpr std::chrono::seconds GoneAtOnce{2}, ClockOfTheChoice{20};
static constexpr Spoilsports::Seconds LongerEachTime{4}, ForgivesOne{600};

static Side UpToWhom(const Room& room, bool leaver, Spoilsports::Time now) {
  auto isLate = [&](bool guest) { return room.lines.IsSilent(guest, now) || room.match.HoldsUp(guest, now); };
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
  records[name] = {std::max(0.0f, InVain(name, now) + meetings), now};
}

const Spoilsports::Player& Spoilsports::Of(const std::string& name) const {
  static const Player neverSeen;
  const auto player = players.find(name);
  return player == players.end() ? neverSeen : player->second;
}

bool Spoilsports::AreNeighbours(const std::string& one, const std::string& other) const {
  return Of(one).network == Of(other).network;
}

const std::string& Spoilsports::WhoAnswers(const std::string& player, const std::string& towards) const {
  return AreNeighbours(player, towards) ? player : Of(player).network;
}

std::string Spoilsports::Both(const std::string& one, const std::string& other) const {
  const auto [first, second] = std::minmax(WhoAnswers(one, other), WhoAnswers(other, one));
  return first + " " + second;
}

void Spoilsports::SeeThemMeet(const Room& room, Time now) {
  if (!room.IsPublic() || !room.HoldsTwo()) return;
  Count(WhoAnswers(room.host, room.guest), 1, now);
  Count(WhoAnswers(room.guest, room.host), 1, now);
}

void Spoilsports::SeeHimGo(const Room& room, const std::string& leaver, Time now) {
  if (!room.IsPublic()) return;
  if (!room.met && now - room.offered < GoneAtOnce)
    for (const std::string& name : {leaver, Of(leaver).network}) Count(name, QuickLook, now);
  if (!room.HoldsTwo()) return;
  const bool wasPlayed = room.match.WasPlayedToTheEnd();
  const bool costsGems = room.bet > 0 && room.match.FightBegan();  // that is enough
  const Side spoilt = wasPlayed || costsGems ? Side::Nobody : UpToWhom(room, leaver == room.guest, now);
  const float madeUp = wasPlayed ? MadeUpByPlaying : 0;
  for (const Side side : {Side::Host, Side::Guest}) {
    const std::string name = room.Name(side), &other = room.Other(name);
    if (side != spoilt) Count(WhoAnswers(name, other), -1 - madeUp, now);
    if ((wasPlayed || side == spoilt) && !AreNeighbours(name, other)) players[name].playsToTheEnd = wasPlayed;
  }
  if (wasPlayed || !costsGems) Count(Both(room.host, room.guest), wasPlayed ? -madeUp : 1, now);
}

Spoilsports::Seconds Spoilsports::KeptApart(const std::string& one, const std::string& other, Time now) const {
  auto inVain = [&](const std::string& name, const std::string& towards) {
    const bool answersForHimself = Of(name).playsToTheEnd && !AreNeighbours(name, towards);
    return answersForHimself ? 0 : InVain(WhoAnswers(name, towards), now);
  };
  const float most = std::max({inVain(one, other), inVain(other, one), InVain(Both(one, other), now)});
  return std::max(0.0f, most - 1) * LongerEachTime;
}

void Spoilsports::Forgive(Time now) {
  sweep.Go(records, [&](auto& entry) { return entry.second.At(now) <= 0; });
}

}  // namespace Backend
