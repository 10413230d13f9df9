#include "server/boards.h"

#include <algorithm>
#include <cstdint>
#include <ctime>

#include "engine/core/cut_text.h"
#include "engine/core/letters.h"
#include "server/accounts.h"
#include "server/protocol/battle_points.h"
#include "server/protocol/flag.h"
#include "server/refusal.h"
#include "server/sqlite.h"
#include "server/web.h"

namespace Backend {

namespace {

// The most points of each kind: for each point that won matches can bring, and in all. A good win scores 25,000.
const struct {
  std::string_view name;
  int64_t eachPoint, most;
} Kinds[] = {{"BP", 1, INT32_MAX}, {"PP", 2, INT32_MAX}, {"SCORE", 300, 200'000}};
constexpr size_t LongestName = 20;  // letters; games show no more

// Who has won more than anybody should on his first days finds it on the boards on the next ones.
constexpr int64_t OfWin = BattlePoints::BestWin, OfWinInHouse = OfWin / 2, OfDay = 10 * OfWin;
constexpr int64_t MinutesOfDay = 24 * 60, WinsOverOne = 5;  // of a day, against the same opponent

// All players of one house together win so much in a week from each other and from all other houses; of these the more,
// the more there are. A part is kept for each other house, so that nobody wins it all away from his neighbours. Of the
// rest the first half comes at once, then each win brings a part of what is left: who has a hundred accounts at ten
// addresses gets no further with them than with some. A school's are all on the boards.
constexpr int64_t Week = 7 * MinutesOfDay, WinsOfHouse = 10, PartOfRest = WinsOfHouse / 2, WinsOverHouse = 2;
constexpr int64_t WinsWith(int64_t otherHouses) { return WinsOfHouse + otherHouses * otherHouses / 8; }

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

// A short one: a record has room for long ones, and for maps.
std::string TextAt(Sqlite& database, const std::string& path) {
  constexpr int64_t longest = 300;
  auto rows =
      database.Ask("SELECT substr(value, 1, ?) FROM record WHERE path = ? AND typeof(value) = 'text'", longest, path);
  return rows.Next() ? rows.Text(0) : "";
}

template <class... Values> int64_t One(Sqlite& database, const char* question, const Values&... values) {
  auto rows = database.Ask(question, values...);
  return rows.Next() ? rows.Integer(0) : 0;
}

// Computers lose as their players like. So they bring no more than people do.
int64_t PointsWon(Sqlite& database, const std::string& player) {
  const int64_t all = One(database, "SELECT sum(points) FROM played WHERE player = ?", player),
                ofComputer = One(database, "SELECT sum(points) FROM played WHERE player = ? AND opponent = ?", player,
                                 ComputerOf(player)),
                first = One(database, "SELECT min(minute) FROM played WHERE player = ?", player),
                days = 1 + std::max(time(nullptr) / 60 - first, int64_t(0)) / MinutesOfDay;
  return std::min(all - ofComputer + std::min(ofComputer, all - ofComputer), OfDay * days);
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

void PutOnBoards(Sqlite& database, const Account& player, const BoardEntry& entry, bool trusted) {
  auto kind = std::ranges::find_if(Kinds, [&](auto& known) { return entry.kind == known.name; });
  if (kind == std::end(Kinds)) throw Refusal(400, "There is no such leaderboard.");
  if (One(database, "SELECT 1 FROM barred WHERE player = ?", player.id))
    throw Refusal(403, "This account is on no leaderboard.");
  if (entry.score < 0) throw Refusal(400, "Nobody has this many points.");
  const int64_t before =
      entry.kind == "BP" ? One(database, "SELECT points FROM earned WHERE player = ?", player.id) : 0;
  const int64_t score =
      trusted ? entry.score
              : std::min({entry.score, kind->most, before + kind->eachPoint * PointsWon(database, player.id)});
  if (score == 0 && entry.score > 0) return;  // who has beaten nobody here is on no board yet

  const std::string settings = "users/" + player.id + "/settings/";
  const std::string name = AsItLooks(TextAt(database, settings + "userName"));
  const Flag country = ValueOf<Flag>(TextAt(database, settings + "selectedFlag")).value_or(Flag::NAFlag);
  const Json whole{{"Score", score},
                   {"UserName", FirstLetters(name.empty() ? AsItLooks(player.display) : name, LongestName)},
                   {"Country", NameOf(country)},
                   {"Character", entry.fighter},
                   {"Rank", entry.kind == "BP" ? RankWith(score, entry.rank) : entry.rank}};
  const PlayerRegion home = CountryToRegion::ToRegion(country);
  for (int number = 0; number <= int(PlayerRegion::Oceania); number++) {
    const PlayerRegion region{number};
    const bool here = region == PlayerRegion::World || region == home;  // and no more where the player once lived
    Record::Update(database, "Leaderboards/" + entry.kind + "/" + NameOf(region) + "/" + entry.board,
                   {{player.id, here ? whole : Json()}});
  }
}

// A clock that ran days ahead has kept wins for then. They count as of the last day, not of all until that one.
static void BringBackFromFuture(Sqlite& database, const std::string& player, const std::string& house, int64_t now) {
  database.Do(
      "UPDATE OR IGNORE played SET minute = minute - (minute - ?1 + ?2 - 1) / ?2 * ?2"
      " WHERE (player = ?3 OR caller = ?4) AND minute > ?1 + ?2",
      now, MinutesOfDay, player, house);
}

static int64_t PointsOverHouse(Sqlite& database, const std::string& house, const std::string& other, int64_t since) {
  constexpr int64_t kept = WinsOverHouse * OfWin;
  auto won = database.Ask(
      "SELECT total(other <> ?1), total(max(points - ?2, 0)), total(iif(other = ?1, points, 0)) FROM"
      " (SELECT other, sum(points) AS points FROM played WHERE caller = ?3 AND minute > ?4 AND other NOT IN ('', ?3)"
      " AND NOT kept GROUP BY other)",
      other, kept, house, since);
  won.Next();
  const int64_t houses = won.Integer(0) + 1, rest = WinsWith(houses) * OfWin - houses * kept - won.Integer(1);
  return std::max(kept - won.Integer(2), int64_t(0)) + std::max(rest, int64_t(0)) / PartOfRest;
}

// What a player still brings to whoever beats him when others at their addresses have won all there was: the oldest
// account of his own address most, the second half of that, and so on. New ones are made without end, and take nothing
// from the old ones. Nor does this take anything from what there is for all.
static int64_t PointsKept(Sqlite& database, const std::string& winner, const std::string& loser,
                          const std::string& other, int64_t minute) {
  constexpr int64_t most = 5 * OfWinInHouse;
  // Only who had won before this week: else one could bring his accounts one by one, each older than those before.
  const int64_t week = minute / Week * Week, known = week - 4 * Week;
  const int64_t won =
      One(database, "SELECT total(points) FROM played WHERE player = ? AND minute >= ? AND other != ''", winner, week);
  const int64_t brought =
      One(database, "SELECT total(points) FROM played WHERE opponent = ? AND minute >= ? AND kept", loser, week);
  const bool isKnown = One(database, "SELECT 1 FROM played WHERE player = ? AND caller = ? AND minute BETWEEN ? AND ?",
                           loser, other, known, week - 1);
  if (!isKnown || std::max(won, brought) >= most) return 0;
  const int64_t place = One(database,
                            "SELECT count(*) FROM account WHERE id IN"
                            " (SELECT player FROM played WHERE caller = ? AND minute BETWEEN ? AND ?)"
                            " AND (created, id) <= (SELECT created, id FROM account WHERE id = ?)",
                            other, known, week - 1, loser);
  return place ? std::min(most - won, most / place - brought) : 0;
}

void CountWin(Sqlite& database, const std::string& winner, const std::string& loser, int64_t minute) {
  auto houseOf = [&](const std::string& player) {
    if (IsComputer(player)) return std::string();
    auto rows = database.Ask("SELECT ifnull(network, caller) FROM session WHERE name = ? ORDER BY created DESC LIMIT 1",
                             player);
    const std::string house = rows.Next() ? rows.Text(0) : "";
    return house.empty() ? player : house;
  };
  const std::string house = houseOf(winner), other = houseOf(loser);
  BringBackFromFuture(database, winner, house, minute);
  const int64_t dayAgo = minute - MinutesOfDay, weekAgo = minute - Week;
  const int64_t wins = One(database, "SELECT count(*) FROM played WHERE player = ? AND opponent = ? AND minute > ?",
                           winner, loser, dayAgo);
  if (wins >= WinsOverOne && !IsComputer(loser)) return;
  const int64_t whole = house == other ? OfWinInHouse : OfWin;
  auto partOfRest = [&](int64_t won) { return (WinsOfHouse * whole - won) / PartOfRest; };
  const int64_t left =
      IsComputer(loser)
          ? partOfRest(One(database, "SELECT total(points) FROM played WHERE player = ? AND minute > ? AND other = ''",
                           winner, weekAgo))
      : house == other
          ? partOfRest(
                One(database,
                    "SELECT total(points) FROM played WHERE caller = ?1 AND minute > ?2 AND other = ?1 AND NOT kept",
                    house, weekAgo))
          : PointsOverHouse(database, house, other, weekAgo);
  const bool isFirst =
      !One(database, "SELECT 1 FROM played WHERE player = ? AND minute > ? AND points > 0", winner, weekAgo);
  const int64_t kept = left < whole && !IsComputer(loser) ? PointsKept(database, winner, loser, other, minute) : 0;
  const int64_t points = std::clamp(std::max(left, kept), int64_t(isFirst), whole);
  if (points == 0) return;
  database.Do(
      "INSERT OR IGNORE INTO played(player, minute, points, opponent, caller, other, kept) VALUES(?, ?, ?, ?, ?, ?, ?)",
      winner, minute, points, loser, house, other, int64_t(kept > left));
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
