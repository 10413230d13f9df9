#include "server/spoilsports.h"

#include <algorithm>

namespace Backend {

static constexpr int BarredAfter = 3, ApartAfter = 2;  // meetings in vain
static constexpr auto GoneAtOnce = std::chrono::seconds(2);
static constexpr auto BarredFor = std::chrono::minutes(1);
static constexpr auto ApartFor = std::chrono::minutes(3);  // a small server has nobody else
static constexpr auto WaryFor = std::chrono::minutes(1);
static constexpr auto LongestSearch = std::chrono::seconds(16);
static constexpr auto ForgivenAfter = std::chrono::minutes(30);
static constexpr size_t MostRemembered = 20;  // meetings of each

// More than the beginning of a fight, unless that has its price in gems.
static bool HavePlayed(const Room& room) { return room.match.HasLasted() || (room.bet > 0 && room.match.FightBegan()); }

static Side UpToWhom(const Room& room, bool leaver, Spoilsports::Time now) {
  auto isLate = [&](bool guest) { return room.lines.IsSilent(guest, now) || room.match.HoldsUp(guest, now); };
  const bool guest = isLate(!leaver) ? !leaver : leaver;
  if (guest == leaver && room.match.MayGo(guest, now)) return Side::Nobody;  // who only talks shall not get him barred
  return guest ? Side::Guest : Side::Host;
}

void Spoilsports::Blame(const std::string& name, bool wasThere, Time now) {
  Player& player = players[name];
  player.lastSeen = now;
  player.spoilt = std::max(player.spoilt + 1, wasThere ? BarredAfter : 0);
  if (player.spoilt >= BarredAfter) player.barredUntil = now + (player.spoilt - BarredAfter + 1) * BarredFor;
}

void Spoilsports::KeepApart(const Room& room, int times, Time now) {
  for (const std::string& one : {room.host, room.guest}) {
    Player& player = players[one];
    player.lastSeen = now;
    std::erase_if(player.inVain, [&](const Meeting& meeting) { return now - meeting.end >= ApartFor; });
    player.inVain.insert(player.inVain.end(), size_t(times), {room.Other(one), now});
    if (player.inVain.size() > MostRemembered) player.inVain.erase(player.inVain.begin());
  }
}

void Spoilsports::SeeHimGo(const Room& room, const std::string& leaver, Time now) {
  if (!room.IsPublic()) return;
  if (!room.met && now - room.offered < GoneAtOnce) Blame(leaver, false, now);
  if (!room.HoldsTwo()) return;
  if (HavePlayed(room)) {
    for (const std::string& one : {room.host, room.guest})
      if (const auto player = players.find(one); player != players.end()) player->second.spoilt = 0;
    return;
  }
  const Side side = UpToWhom(room, leaver == room.guest, now);
  if (side == Side::Nobody) return KeepApart(room, 1, now);
  const bool guest = side == Side::Guest, isLate = room.match.HoldsUp(guest, now);
  const bool wasThere = room.match.HasGreeted(guest) && (isLate || room.match.FightBegan());
  const bool wasSilentHost = isLate && !wasThere && !guest;
  if (wasSilentHost) players[room.guest].metSilence = now;
  KeepApart(room, wasThere || wasSilentHost ? ApartAfter : 1, now);
  Blame(room.Name(side), wasThere, now);
}

bool Spoilsports::IsBarred(const std::string& name, Time now) const {
  const auto player = players.find(name);
  return player != players.end() && now < player->second.barredUntil;
}

bool Spoilsports::MayBeLedTo(const Room& room, const std::string& name, Time now) const {
  const auto player = players.find(name);
  if (player == players.end() || !room.IsPublic()) return true;
  const auto metInVain = std::ranges::count_if(player->second.inVain, [&](const Meeting& meeting) {
    return meeting.with == room.host && now - meeting.end < ApartFor;
  });
  return metInVain < ApartAfter && (now - player->second.metSilence >= WaryFor || now - room.offered <= LongestSearch);
}

void Spoilsports::Forgive(Time now) {
  sweep.Go(players, [&](auto& entry) { return now - entry.second.lastSeen > ForgivenAfter; });
}

}  // namespace Backend
