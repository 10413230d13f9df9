#include "server/boards.h"

#include <algorithm>
#include <cstdint>

#include "engine/core/cut_text.h"
#include "server/accounts.h"
#include "server/protocol/flag.h"
#include "server/refusal.h"
#include "server/rooms.h"
#include "server/sqlite.h"
#include "server/web.h"

namespace Backend {

namespace {

// The most points of each kind: at once, for each point that a minute in a match can bring, and in all. A match gives
// some 40 battle points, twice as many at best. What stood on the boards before matches were counted is the player's
// too.
const struct {
  std::string_view name;
  int64_t atOnce, eachPoint, most;
} Kinds[] = {{"BP", 300, 1, INT32_MAX}, {"PP", 300, 1, INT32_MAX}, {"SCORE", 0, 5000, 200'000}};
constexpr size_t LongestName = 80;  // bytes; games show no more

// Points for a minute. Whoever plays on and on against the same opponent brings him less and less, and never less than
// honest play needs; nor do a day's points reach what a day of winning needs. One house has them for a few together:
// who has a hundred accounts gets no further with them than with three.
constexpr int64_t AgainstPlayer = 100, AgainstOwnHouse = 40, AtLeast = 10;
constexpr int64_t OfDay = 1000, OfDayAgainstComputer = 200, OfDayInHouse = 3000;
constexpr int64_t MinutesOfDay = 24 * 60;

struct Rank {
  std::string_view name;
  int64_t from;  // battle points
};
constexpr Rank Ranks[] = {{"NARank", 0},
                          {"D", 0},
                          {"Dp", 150},
                          {"C", 350},
                          {"Cp", 600},
                          {"B", 900},
                          {"Bp", 1250},
                          {"A", 1650},
                          {"Ap", 2100},
                          {"S", 2600},
                          {"SS", 3200},
                          {"XS", 3900},
                          {"Kraken", 4700},
                          {"SupremeKraken", 5600},
                          {"OctoNightmare", 6600},
                          {"OctoAngel", 7800},
                          {"OctoGod", 9200}};

// clang-format off: a list of words
const std::string_view Fighters[] = {
    "IKA_ARTIST", "IKA_BOXER", "IKA_BUTCHER", "IKA_COMMANDO", "IKA_COWBOY", "IKA_GRUF", "IKA_HOBO", "IKA_KAVO",
    "IKA_PRINCESS", "IKA_PRYSK", "IKA_PUNK", "IKA_SALESMAN", "IKA_SCIENTIST", "IKA_SECRET_AGENT", "IKA_SENATOR",
    "IKA_TIBBA", "IKA_VONA", "IKA_WAITRESS", "IRON_SHARK", "SPECIAL_MERMAID_ORVELLE", "SPECIAL_SHIN_UFA",
    "SPECIAL_UFA", "TAKO_BASKO", "TAKO_BIKER", "TAKO_CHEF", "TAKO_CLOWN", "TAKO_COP", "TAKO_GODFATHER", "TAKO_GORTH",
    "TAKO_GYPSY", "TAKO_HERO", "TAKO_HIPPIE", "TAKO_KING", "TAKO_KLOD", "TAKO_NERD", "TAKO_NINJA", "TAKO_PELLA",
    "TAKO_QV", "TAKO_ROCKSTAR", "TAKO_WIMBO", "TAKO_WRESTLER", "TAKO_ZELVA", "TAKO_ZUMP",
};
// clang-format on

std::string TextAt(Sqlite& database, const std::string& path) {
  Json value = Record::Read(database, path);
  return value.is_string() ? value.get<std::string>() : "";
}

int64_t One(Sqlite& database, const char* question, const std::string& player) {
  auto rows = database.Ask(question, player);
  return rows.Next() ? rows.Integer(0) : 0;
}

std::string RankWith(int64_t points, const std::string& claimed) {
  const Rank* rank = std::ranges::find(Ranks, claimed, &Rank::name);
  while (rank->from > points) rank--;
  return std::string(rank->name);
}

}  // namespace

std::optional<BoardEntry> ReadBoardEntry(const Account& player, const std::string& path, const Json& value) {
  const auto names = Record::Split(path);  // "Leaderboards", kind, region, board, player
  if (names.size() != 5 || names[0] != "Leaderboards" || names[4] != player.id) return {};
  if (!value.is_object()) throw Refusal(400, "This is no entry of a leaderboard.");
  BoardEntry entry{names[1], names[3], IntegerOf(value, "Score"), TextOf(value, "Character"), TextOf(value, "Rank")};
  const bool known = std::ranges::find(Fighters, entry.fighter) != std::end(Fighters);
  if (!known || !ValueOf<PlayerRegion>(names[2]) || (entry.board != "ALL" && entry.board != entry.fighter))
    throw Refusal(400, "There is no such leaderboard.");
  if (std::ranges::find(Ranks, entry.rank, &Rank::name) == std::end(Ranks))
    throw Refusal(400, "There is no such rank.");
  return entry;
}

void PutOnBoards(Sqlite& database, const Account& player, const BoardEntry& entry) {
  auto kind = std::ranges::find_if(Kinds, [&](auto& known) { return entry.kind == known.name; });
  if (kind == std::end(Kinds)) throw Refusal(400, "There is no such leaderboard.");
  if (One(database, "SELECT 1 FROM barred WHERE player = ?", player.id))
    throw Refusal(403, "This account is on no leaderboard.");
  const int64_t points = One(database, "SELECT sum(points) FROM played WHERE player = ?", player.id),
                before =
                    entry.kind == "BP" ? One(database, "SELECT points FROM earned WHERE player = ?", player.id) : 0;
  if (entry.score < 0 || entry.score > std::min(kind->most, before + kind->atOnce + kind->eachPoint * points))
    throw Refusal(400, "Nobody can have won this many points.");

  const std::string settings = "users/" + player.id + "/settings/", name = TextAt(database, settings + "userName");
  const Flag country = ValueOf<Flag>(TextAt(database, settings + "selectedFlag")).value_or(Flag::NAFlag);
  const Json whole{{"Score", entry.score},
                   {"UserName", CutText(name.empty() ? player.display : name, LongestName)},
                   {"Country", NameOf(country)},
                   {"Character", entry.fighter},
                   {"Rank", entry.kind == "BP" ? RankWith(entry.score, entry.rank) : entry.rank}};
  const PlayerRegion home = CountryToRegion::ToRegion(country);
  for (int number = 0; number <= int(PlayerRegion::Oceania); number++) {
    const PlayerRegion region{number};
    const bool here = region == PlayerRegion::World || region == home;  // and no more where the player once lived
    Record::Update(database, "Leaderboards/" + entry.kind + "/" + NameOf(region) + "/" + entry.board,
                   {{player.id, here ? whole : Json()}});
  }
}

void CountMinute(Sqlite& database, const Room& room) {
  const int64_t dayBefore = room.played - MinutesOfDay;
  auto number = [&](const char* question, const auto&... values) {
    auto rows = database.Ask(question, values...);
    return rows.Next() ? rows.Integer(0) : 0;
  };
  auto houseOf = [&](const std::string& player) {
    auto rows = database.Ask("SELECT caller FROM session WHERE name = ? ORDER BY created DESC LIMIT 1", player);
    const std::string house = rows.Next() ? rows.Text(0) : "";
    return house.empty() ? player : house;
  };
  const std::string hostHouse = houseOf(room.host);
  const bool computer = IsComputer(room.guest), sameHouse = computer || houseOf(room.guest) == hostHouse;
  for (const std::string& player : {room.host, room.guest}) {
    if (IsComputer(player)) continue;
    const std::string &opponent = room.Other(player), house = sameHouse ? hostHouse : houseOf(player);
    const int64_t before =
        number("SELECT count(*) FROM played WHERE player = ? AND minute > ? AND minute <> ? AND opponent = ?", player,
               dayBefore, room.played, opponent);
    int64_t points = std::max(AtLeast, (sameHouse ? AgainstOwnHouse : AgainstPlayer) / (before + 1));
    auto keepBelow = [&](int64_t most, int64_t had) { points = std::clamp(most - had, int64_t(0), points); };
    keepBelow(OfDay, number("SELECT sum(points) FROM played WHERE player = ? AND minute > ?", player, dayBefore));
    keepBelow(OfDayInHouse, number("SELECT sum(points) FROM played WHERE caller = ? AND minute > ? AND points > 0",
                                   house, dayBefore));
    if (computer)
      keepBelow(OfDayAgainstComputer,
                number("SELECT sum(points) FROM played WHERE player = ? AND minute > ? AND opponent = ?", player,
                       dayBefore, opponent));
    database.Do(
        "INSERT INTO played(player, minute, points, opponent, caller) VALUES(?, ?, ?, ?, ?)"
        " ON CONFLICT DO UPDATE SET points = max(points, excluded.points)",
        player, room.played, points, opponent, house);
  }
}

void BarFromBoards(Sqlite& database, const std::string& player, bool barred) {
  if (!barred) return void(database.Do("DELETE FROM barred WHERE player = ?", player));
  database.Do("INSERT OR IGNORE INTO barred VALUES(?)", player);
  std::vector<std::string_view> boards(std::begin(Fighters), std::end(Fighters));
  boards.push_back("ALL");
  Json entries;
  for (auto& kind : Kinds)
    for (int region = 0; region <= int(PlayerRegion::Oceania); region++)
      for (std::string_view board : boards)
        entries[std::string(kind.name) + '/' + NameOf(PlayerRegion{region}) + '/' + std::string(board) + '/' + player] =
            nullptr;
  Record::Update(database, "Leaderboards", entries);
}

}  // namespace Backend
