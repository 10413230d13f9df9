#include "server/boards.h"

#include <algorithm>
#include <ctime>

#include "server/accounts.h"
#include "server/protocol/flag.h"
#include "server/refusal.h"
#include "server/sqlite.h"
#include "server/web.h"

namespace Backend {

namespace {

// The most points of each kind: at once, and for each minute since the account was made.
const struct {
  const char* name;
  int64_t atOnce, eachMinute;
} Kinds[] = {{"BP", 300, 300}, {"PP", 300, 300}, {"SCORE", 1'000'000, 0}};

constexpr size_t LongestRank = 10;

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

int64_t MinutesSinceMade(Sqlite& database, const Account& player) {
  auto rows = database.Ask("SELECT created FROM account WHERE id = ?", player.id);
  return rows.Next() ? std::max<int64_t>(0, time(nullptr) - rows.Integer(0) / 1000) / 60 : 0;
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
  if (entry.rank.size() > LongestRank) throw Refusal(400, "There is no such rank.");
  return entry;
}

void PutOnBoards(Sqlite& database, const Account& player, const BoardEntry& entry) {
  auto kind = std::ranges::find_if(Kinds, [&](auto& known) { return entry.kind == known.name; });
  if (kind == std::end(Kinds)) throw Refusal(400, "There is no such leaderboard.");
  if (entry.score < 0 || entry.score > kind->atOnce + kind->eachMinute * MinutesSinceMade(database, player))
    throw Refusal(400, "Nobody can have won this many points.");

  const std::string settings = "users/" + player.id + "/settings/", name = TextAt(database, settings + "userName");
  const Flag country = ValueOf<Flag>(TextAt(database, settings + "selectedFlag")).value_or(Flag::NAFlag);
  const Json whole{{"Score", entry.score},
                   {"UserName", name.empty() ? player.display : name},
                   {"Country", NameOf(country)},
                   {"Character", entry.fighter},
                   {"Rank", entry.rank}};
  const PlayerRegion home = CountryToRegion::ToRegion(country);
  for (int number = 0; number <= int(PlayerRegion::Oceania); number++) {
    const PlayerRegion region{number};
    const bool here = region == PlayerRegion::World || region == home;  // and no more where the player once lived
    Record::Update(database, "Leaderboards/" + entry.kind + "/" + NameOf(region) + "/" + entry.board,
                   {{player.id, here ? whole : Json()}});
  }
}

}  // namespace Backend
