#include "server/partner.h"

#include "server/accounts.h"
#include "server/database.h"
#include "server/refusal.h"
#include "server/rooms.h"
#include "server/secrets.h"

namespace Backend {

namespace {

constexpr int64_t FirstGems = 1000, ComputersGems = 1'000'000;
constexpr int64_t OfTen = 8;  // tenths of the stakes go to the winner; the platform lives on the rest

struct Stake {
  int64_t purse, gems;
  std::string player, outcome;  // "" until they are told
};

int64_t PurseOf(Sqlite& write, const std::string& owner) {
  write.Do("INSERT OR IGNORE INTO purse(owner, gems) VALUES(?, ?)", owner,
           IsComputer(owner) ? ComputersGems : FirstGems);
  auto rows = write.Ask("SELECT number FROM purse WHERE owner = ?", owner);
  rows.Next();
  return rows.Integer(0);
}

void RequireOpen(Sqlite& write, int64_t pool) {
  if (!write.Ask("SELECT 1 FROM pool WHERE number = ?", pool).Next()) throw Refusal(404, "This pool is closed.");
}

void Pay(Sqlite& write, int64_t purse, int64_t gems) {
  write.Do("UPDATE purse SET gems = gems + ? WHERE number = ?", gems, purse);
}

const RingsTold& RingsOf(const Stake& one, const Room& room) { return room.match.Rings(one.player != room.host); }

struct End {
  int a, b;      // bubbles that are left
  bool hasCome;  // and not in the middle of the battle
};

End EndOf(const Stake& a, const Stake& b, const Room& room) {
  constexpr int hardlyAny = 9;  // some fall between two words
  const RingsTold &ringsA = RingsOf(a, room), &ringsB = RingsOf(b, room);
  const auto left = room.match.BubblesLeft();
  End end{left[a.player != room.host], left[b.player != room.host], false};
  const bool told = room.match.TimeUp() || (ringsA.sawEnd && ringsB.sawEnd) || (ringsA.sawEnd && end.b <= hardlyAny) ||
                    (ringsB.sawEnd && end.a <= hardlyAny);
  end.hasCome = room.match.HasEnded().value_or(told);
  return end;
}

// Who gets the pool: 0 or 1, or -1 when each gets back what was his. None while the match goes on. Only the loser's
// word counts: anybody can say that he has won. Who gave up without a word has lost too, and so has, whatever he says,
// who did it in the middle of the battle.
std::optional<int> Winner(const Stake& a, const Stake& b, const Room& room, bool fought, bool over,
                          const std::string& gaveUp) {
  if ((a.outcome == "0") != (b.outcome == "0")) return a.outcome == "0" ? 1 : 0;
  const bool allTold = !a.outcome.empty() && !b.outcome.empty();
  if (!over && !allTold && gaveUp.empty()) return {};
  const End end = fought ? EndOf(a, b, room) : End{-1, -1, true};
  for (const Stake* one : {&a, &b})
    if (one->player == gaveUp && ((!over && one->outcome.empty()) || (room.match.FightBegan() && !end.hasCome)))
      return one == &a ? 1 : 0;
  if (!over && !allTold) return {};
  const bool claimed = a.outcome == "200" || b.outcome == "200" || (over && !gaveUp.empty());
  if (!claimed || !end.hasCome || end.a < 0 || end.b < 0 || end.a == end.b) return -1;
  return end.a > end.b ? 0 : 1;
}

// `over`: the battle has ended, and nobody will say more of it.
void Settle(Sqlite& write, int64_t pool, const Room& room, bool over, const std::string& gaveUp = "") {
  std::vector<Stake> stakes;
  {
    auto rows = write.Ask("SELECT purse, gems, player, outcome FROM stake WHERE pool = ?", pool);
    while (rows.Next()) stakes.push_back({rows.Integer(0), rows.Integer(1), rows.Text(2), rows.Text(3)});
  }
  // Anybody may join a pool; what nobody plays for decides nothing, and goes back in the end.
  auto onlookers = std::ranges::stable_partition(stakes, [](auto& one) { return !one.player.empty(); });
  const bool fought = room.match.Decides(pool);
  const bool began = stakes.size() - onlookers.size() == 2;
  auto winner = began  ? Winner(stakes[0], stakes[1], room, fought, over, gaveUp)
                : over ? std::optional(-1)
                       : std::nullopt;
  if (!winner) return;
  // Nobody can win more than he has staked himself.
  const int64_t stake = *winner < 0 ? 0 : std::min(stakes[0].gems, stakes[1].gems);
  for (const Stake& one : stakes) Pay(write, one.purse, one.gems - (one.player.empty() ? 0 : stake));
  if (stake > 0) Pay(write, stakes[size_t(*winner)].purse, 2 * stake * OfTen / 10);
  write.Do("DELETE FROM stake WHERE pool = ?", pool);
  write.Do("DELETE FROM pool WHERE number = ?", pool);
}

// The room's pool in which `player` answers for a stake: for this one, if any is named. 0: there is none.
int64_t PoolWithStake(Sqlite& write, const Room& room, const std::string& player, int64_t poolUser) {
  auto rows = write.Ask(
      "SELECT pool FROM stake JOIN pool ON pool.number = pool WHERE room = ? AND player = ?"
      " AND ?3 IN (0, stake.number)",
      room.id, player, poolUser);
  return rows.Next() ? rows.Integer(0) : 0;
}

Json StakeOf(Sqlite& write, int64_t purse, int64_t pool) {
  auto rows = write.Ask("SELECT number, gems FROM stake WHERE pool = ? AND purse = ?", pool, purse);
  if (!rows.Next()) throw Refusal(409, "Join the pool first.");
  return {{"code", 0},
          {"pooluserid", rows.Integer(0)},
          {"poolid", pool},
          {"usablegems", rows.Integer(1)},
          {"userid", purse}};
}

}  // namespace

Json Partner::Profile(const std::string& owner) {
  Json profile;
  database.Change([&](Sqlite& write) {
    const int64_t purse = PurseOf(write, owner);
    struct Open {
      int64_t pool;
      std::string room, player;
    };
    std::vector<Open> open;
    {
      auto pools =
          write.Ask("SELECT pool, room, player FROM stake JOIN pool ON pool.number = pool WHERE purse = ?", purse);
      while (pools.Next()) open.push_back({pools.Integer(0), pools.Text(1), pools.Text(2)});
    }
    for (auto& [pool, room, player] : open)
      if (!rooms.Stands(room)) Settle(write, pool, rooms.LastOf(player, room).value_or(Room()), true);
    auto rows =
        write.Ask("SELECT gems, display, name FROM purse LEFT JOIN account ON id = owner WHERE number = ?", purse);
    rows.Next();
    const std::string name = IsComputer(owner) ? "Computer" : rows.Text(1).empty() ? "Player" : rows.Text(1);
    profile = {{"id", purse},       {"displayname", name}, {"gems", rows.Integer(0)}, {"avatarurl", ""},
               {"coins", 0},        {"bannerurl", ""},     {"email", rows.Text(2)},   {"status", "active"},
               {"activated", true}, {"username", name},    {"showtutorial", false}};
  });
  return profile;
}

Json Partner::Join(const std::string& owner, int pool) {
  Json joined;
  database.Change([&](Sqlite& write) {
    RequireOpen(write, pool);
    const int64_t purse = PurseOf(write, owner);
    auto has = [&](const char* sql) { return write.Ask(sql, int64_t(pool), purse).Next(); };
    while (!has("SELECT 1 FROM stake WHERE pool = ? AND purse = ?")) {
      if (has("SELECT 1 FROM stake WHERE pool = ? AND purse != ? LIMIT 1 OFFSET 7"))
        throw Refusal(409, "This pool is full.");
      // Whoever knows the number may answer for the stake.
      write.Do("INSERT OR IGNORE INTO stake(number, pool, purse, gems) VALUES(?, ?, ?, 0)", Secrets::RandomNumber(),
               int64_t(pool), purse);
    }
    joined = StakeOf(write, purse, pool);
  });
  return joined;
}

Json Partner::AddGems(const std::string& owner, int pool, int amount) {
  Json added;
  database.Change([&](Sqlite& write) {
    RequireOpen(write, pool);
    const int64_t purse = PurseOf(write, owner);
    StakeOf(write, purse, pool);
    if (amount < 1 ||
        !write.Do("UPDATE purse SET gems = gems - ?1 WHERE number = ?2 AND gems >= ?1", int64_t(amount), purse))
      throw Refusal(409, "There are not enough gems.");
    write.Do("UPDATE stake SET gems = gems + ? WHERE pool = ? AND purse = ?", int64_t(amount), int64_t(pool), purse);
    added = StakeOf(write, purse, pool);
  });
  return added;
}

// Of this host, who has one room at a time.
void Partner::EndPoolsOfOldRooms(Sqlite& write, const Room& room) {
  std::vector<std::pair<int64_t, std::string>> old;
  {
    auto rows = write.Ask("SELECT number, room FROM pool WHERE host = ? AND room != ?", room.host, room.id);
    while (rows.Next()) old.emplace_back(rows.Integer(0), rows.Text(1));
  }
  for (auto& [pool, left] : old) Settle(write, pool, rooms.LastOf(room.host, left).value_or(Room()), true);
}

int Partner::PoolOf(const Room& room, const std::string& player) {
  int64_t pool = 0;
  database.Change([&](Sqlite& write) {
    if (int64_t last = PoolWithStake(write, room, player, 0))
      Settle(write, last, room, true, player);  // nobody told how it ended, or it goes on
    EndPoolsOfOldRooms(write, room);
    while (pool == 0) {  // a rematch gets one of its own
      write.Do("INSERT OR IGNORE INTO pool(number, room, host) VALUES(?, ?, ?)", Secrets::RandomNumber(), room.id,
               room.host);
      auto rows = write.Ask("SELECT number FROM pool WHERE room = ?", room.id);
      if (rows.Next()) pool = rows.Integer(0);
    }
  });
  return int(pool);
}

void Partner::TakeBet(const Room& room, const std::string& player, int poolUser) {
  database.Change([&](Sqlite& write) {
    int taken = write.Do(
        "UPDATE stake SET player = ?1 WHERE number = ?2 AND ifnull(player, ?1) = ?1"
        " AND pool = (SELECT number FROM pool WHERE room = ?3)"
        " AND NOT EXISTS (SELECT 1 FROM stake AS other WHERE other.pool = stake.pool AND other.player = ?1"
        " AND other.number != ?2)",
        player, int64_t(poolUser), room.id);
    if (!taken) throw Refusal(409, "This is no stake of this match.");
  });
}

void Partner::TakeResult(const Room& room, const std::string& player, const std::string& outcome, int poolUser) {
  database.Change([&](Sqlite& write) {
    const int64_t pool = PoolWithStake(write, room, player, poolUser);
    if (!pool) return;  // of a match that has been paid
    write.Do("UPDATE stake SET outcome = ? WHERE pool = ? AND player = ? AND outcome IS NULL", outcome, pool, player);
    Settle(write, pool, room, false);
  });
}

void Partner::GiveUp(const Room& room, const std::string& player) {
  auto settle = [room, player](Sqlite& write) {
    if (const int64_t pool = PoolWithStake(write, room, player, 0)) Settle(write, pool, room, false, player);
  };
  database.Change(settle, [](std::exception_ptr) {});  // of a full disk others tell
}

}  // namespace Backend
