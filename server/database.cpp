#include "server/database.h"

#include <filesystem>
#include <future>

#include "engine/resources/files.h"
#include "server/damaged_file.h"
#include "server/salvage.h"

namespace Backend {

namespace fs = std::filesystem;

namespace {

constexpr auto LongestRound = std::chrono::milliseconds(10);  // then what was changed goes to the disk

// SQLite writes changed pages to the end of a log first, the file "-wal". A thread of its own moves them from there to
// their places, so that no change waits for it: these do it themselves only when the log is ten times as long.
constexpr int LongLog = 1000;  // pages
const std::string EmptyMuchLongerLog = "PRAGMA wal_autocheckpoint=" + std::to_string(10 * LongLog);

// What is in the tables, after all changes below:
//   record                  players' records and the leaderboards, a row for each value: see record.h
//   account, session        who has signed up, and where he is or was signed in: accounts.h
//   played, earned, barred  wins that count on leaderboards, points from before wins were counted, who is off them:
//                           boards.h
//   claim, league           whose a league's match is, and what the two have told of it: league.h
//   purse, pool, stake      gems, and what is staked on matches: partner.h
//   result                  the last results that each player told, for the operator
//   belongsTo               a mark of the key that lies beside this file
const char* const Tables[] = {
    "PRAGMA synchronous=FULL",  // an acknowledged change outlives a power cut
    "PRAGMA secure_delete=ON",  // what is found in a damaged file is no older than the rest
    "CREATE TABLE IF NOT EXISTS record(path TEXT PRIMARY KEY, value, list TEXT) WITHOUT ROWID",
    "CREATE INDEX IF NOT EXISTS ranking ON record(list, value) WHERE list IS NOT NULL",
    ("CREATE TABLE IF NOT EXISTS account(name TEXT PRIMARY KEY, id TEXT UNIQUE, provider TEXT, password TEXT,"
     " display TEXT, photo TEXT, created INTEGER) WITHOUT ROWID"),
    "CREATE TABLE IF NOT EXISTS session(token TEXT PRIMARY KEY, name TEXT, role TEXT, created INTEGER) WITHOUT ROWID",
    "CREATE INDEX IF NOT EXISTS sessions ON session(name, role, created)",
    "CREATE TABLE IF NOT EXISTS result(time INTEGER, room TEXT, name TEXT, opponent TEXT, outcome TEXT)",
    "CREATE TABLE IF NOT EXISTS belongsTo(key TEXT PRIMARY KEY) WITHOUT ROWID",
    ("CREATE TABLE IF NOT EXISTS league(room TEXT, account TEXT, player TEXT, outcome TEXT, PRIMARY KEY(room, account))"
     " WITHOUT ROWID"),
};

// What changed since, in order; the file's version counts how many of them it has.
const char* const Changes[] = {
    "DELETE FROM session WHERE role = 'game'",  // they were kept by the account's name
    "ALTER TABLE session ADD COLUMN caller TEXT",
    "CREATE TABLE purse(number INTEGER PRIMARY KEY, owner TEXT UNIQUE, gems INTEGER)",
    "CREATE TABLE pool(number INTEGER PRIMARY KEY, room TEXT, open INTEGER)",
    ("CREATE TABLE stake(number INTEGER PRIMARY KEY, pool INTEGER, purse INTEGER, gems INTEGER, player TEXT,"
     " outcome TEXT, UNIQUE(pool, purse))"),
    "CREATE UNIQUE INDEX openPools ON pool(room) WHERE open",
    "CREATE INDEX results ON result(room, name, time)",
    "CREATE TABLE played(player TEXT, minute INTEGER, PRIMARY KEY(player, minute)) WITHOUT ROWID",
    "CREATE TABLE earned(player TEXT PRIMARY KEY, points INTEGER) WITHOUT ROWID",
    ("INSERT OR IGNORE INTO earned SELECT substr(path, length(list) + 2, length(path) - length(list || '//Score')),"
     " max(value) FROM record WHERE list LIKE 'Leaderboards/BP/%' GROUP BY 1"),
    "ALTER TABLE played ADD COLUMN points INTEGER DEFAULT 100",
    "CREATE TABLE barred(player TEXT PRIMARY KEY) WITHOUT ROWID",
    "ALTER TABLE account ADD COLUMN size INTEGER",  // bytes of its record; none: not measured yet
    ("UPDATE record SET value = substr(value, 1, 20) WHERE path > 'Leaderboards/' AND path < 'Leaderboards0'"
     " AND length(CAST(value AS BLOB)) > 80"),
    ("CREATE TABLE claim(match TEXT PRIMARY KEY, room TEXT, one TEXT, other TEXT, minute INTEGER, told INTEGER)"
     " WITHOUT ROWID"),
    "ALTER TABLE league ADD COLUMN opponent TEXT",
    "ALTER TABLE league ADD COLUMN last TEXT",  // word of this account: games may send it twice
    "ALTER TABLE played ADD COLUMN opponent TEXT",
    "ALTER TABLE played ADD COLUMN caller TEXT",
    "CREATE INDEX playedFrom ON played(caller, minute) WHERE points > 0",
    // Minutes in matches were counted, now it is those won. What stands on the boards stays.
    ("INSERT OR REPLACE INTO earned SELECT substr(path, length(list) + 2, length(path) - length(list || '//Score')),"
     " max(value) FROM record WHERE list LIKE 'Leaderboards/BP/%' GROUP BY 1"),
    "DELETE FROM played",
    "ALTER TABLE played ADD COLUMN other TEXT",  // the loser's caller; "": a computer
    "DROP INDEX playedFrom",
    "CREATE INDEX playedFrom ON played(caller, other, minute)",
    "DROP INDEX playedFrom",
    "CREATE INDEX playedFrom ON played(caller, minute, other, points)",
    "ALTER TABLE session ADD COLUMN network TEXT",  // the caller's, which may be larger
    // What callers can make long has an end, or so many for each of them.
    "ALTER TABLE claim DROP COLUMN room",
    "ALTER TABLE claim RENAME COLUMN minute TO ends",
    "UPDATE claim SET ends = ends + iif(told, 365, 1) * 1440",
    "CREATE INDEX claimsEnd ON claim(ends)",
    "CREATE INDEX claimsOf ON claim(one)",
    "DELETE FROM league WHERE room NOT IN (SELECT match FROM claim)",
    ("DELETE FROM result WHERE rowid IN (SELECT rowid FROM (SELECT rowid, row_number() OVER"
     " (PARTITION BY name ORDER BY rowid DESC) AS place FROM result) WHERE place > 10)"),
    "CREATE INDEX resultsOf ON result(name)",
    "DELETE FROM stake WHERE pool NOT IN (SELECT number FROM pool WHERE open)",
    "DELETE FROM pool WHERE NOT open",
    "DROP INDEX openPools",
    "ALTER TABLE pool DROP COLUMN open",
    "ALTER TABLE pool ADD COLUMN host TEXT",
    "CREATE UNIQUE INDEX poolOfRoom ON pool(room)",
    "CREATE INDEX poolsOfHost ON pool(host)",
    "CREATE INDEX stakesOf ON stake(purse)",
    "DROP INDEX claimsEnd",
    "CREATE INDEX claimsEnd ON claim(told, ends)",
    "UPDATE record SET list = NULL WHERE list IS NOT NULL AND list NOT LIKE 'Leaderboards/%'",
    "UPDATE account SET size = NULL",
    "CREATE INDEX playedOver ON played(opponent, minute)",
    "ALTER TABLE played ADD COLUMN kept INTEGER DEFAULT 0",  // of what the loser keeps for those who beat him
    "UPDATE played SET kept = 0",
    "DROP INDEX playedFrom",
    "CREATE INDEX playedFrom ON played(caller, minute, other, points, kept)",
    // What losers had left was shared out, now wins over their address are counted. Points that were won stay.
    "DROP INDEX playedOver",
    "DROP INDEX playedFrom",
    "ALTER TABLE played DROP COLUMN kept",
    "ALTER TABLE played DROP COLUMN opponent",
    "CREATE INDEX playedFrom ON played(caller, minute, other) WHERE other != ''",
    "ALTER TABLE claim ADD COLUMN whoLeft TEXT",  // the last fight, in the middle; none: it was fought to its end
    "UPDATE claim SET whoLeft = NULL",            // who mends a damaged file knows rows by their length
    "ALTER TABLE claim ADD COLUMN whoLost TEXT",  // by the umpire, or because he left
    "UPDATE claim SET whoLost = NULL",
};
const std::string KeepVersion = "PRAGMA user_version=" + std::to_string(std::size(Changes));

size_t VersionOf(Sqlite& database) {
  auto rows = database.Ask("PRAGMA user_version");
  return rows.Next() ? size_t(rows.Integer(0)) : 0;
}

// All at once: a server that was killed here starts again.
void BringUpToDate(Sqlite& writer) {
  size_t done = VersionOf(writer);
  if (done >= std::size(Changes)) return;
  writer.Do("BEGIN IMMEDIATE");
  for (; done < std::size(Changes); done++) writer.Do(Changes[done]);
  writer.Do(KeepVersion.c_str());
  writer.Do("COMMIT");
}

void CheckIntegrity(Sqlite& writer, const std::string& file) {
  auto rows = writer.Ask("PRAGMA integrity_check(1)");
  if (rows.Next() && rows.Text(0) != "ok") throw DamagedFile(file, rows.Text(0));
}

// Stands beside a damaged file until it is mended.
std::string MarkOf(const std::string& file) { return file + ".is-damaged"; }
std::string DamagedOf(const std::string& file) { return file + ".damaged"; }

// What was mended proves itself for a day before it replaces the copy that it was mended from.
bool IsFreshlyMended(const std::string& file) {
  std::error_code none;
  const auto age = fs::file_time_type::clock::now() - fs::last_write_time(DamagedOf(file), none);
  return !none && age >= age.zero() && age < std::chrono::hours(24);
}

// What a killed server may have left of a database. The file itself goes last: the others are nothing without it.
const char* const FilesOfOne[] = {"-journal", "-shm", "-wal", ""};

void RemoveDatabase(const std::string& name) {
  std::error_code none;
  for (const char* part : FilesOfOne) fs::remove(name + part, none);
}

// With all that lies beside it. The damaged one before it stays, too.
void PutAside(const std::string& file) {
  const std::string damaged = DamagedOf(file);
  const bool isThere = fs::exists(file);
  for (const char* part : FilesOfOne) {
    if (isThere && fs::exists(damaged + part)) fs::rename(damaged + part, damaged + ".before" + part);
    if (fs::exists(file + part)) fs::rename(file + part, damaged + part);
  }
  if (isThere) fs::last_write_time(damaged, fs::file_time_type::clock::now());
}

void Mark(const std::string& file) {
  try {
    WriteFile(MarkOf(file), "If it isn't mended by then, the next start does it.\n");
  } catch (const std::runtime_error&) {  // the disk is full
  }
}

// A database is written beside the file whose place it takes once it is whole. When that fails nothing of it stays:
// changes need the room.
std::string NewOf(const std::string& file) { return file + ".new"; }
struct Fresh {
  explicit Fresh(const std::string& file) : name(NewOf(file)) { RemoveDatabase(name); }
  ~Fresh() { RemoveDatabase(name); }
  Fresh(const Fresh&) = delete;
  const std::string name;
};

// Gives the name of a file that is there and holds a database: a new one comes into being whole or not at all.
const std::string& Prepared(const std::string& file, bool mayBeNew) {
  if (fs::exists(file)) {
    if (fs::is_empty(file)) throw DamagedFile(file, "it is empty");
    return file;
  }
  if (!mayBeNew || fs::exists(file + "-wal")) throw DamagedFile(file, "it is missing");
  const Fresh fresh(file);
  {
    Sqlite made(fresh.name);
    for (const char* sql : Tables) made.Do(sql);
  }
  PutInPlace(fresh.name, file);
  return file;
}

}  // namespace

Database::Database(const std::string& file, bool mayBeNew) : file(Prepared(file, mayBeNew)) {
  Open();
  changing = std::thread([this] { MakeChanges(); });
  emptying = std::thread([this] { EmptyLog(); });
}

void Database::Open() {
  writer.emplace(file);
  CheckIntegrity(*writer, file);
  writer->Do("PRAGMA journal_mode=WAL");  // only now: a new one lies wholly in the file that is put in place
  for (const char* sql : Tables) writer->Do(sql);
  writer->Do("PRAGMA cache_size=-32000");  // kilobytes: the largest change fits
  writer->Do(EmptyMuchLongerLog.c_str());
  emptiedAt = 0;
  BringUpToDate(*writer);
}

Database::~Database() {
  {
    std::lock_guard lock(mutex);
    ending = true;
  }
  wished.Ring();
  changing.join();
  logIsLong.Ring();
  emptying.join();
}

Database::Reader::Reader(Database& from) : from(from), whole(from.inUse) {
  std::lock_guard lock(from.mutex);
  if (from.idle.empty()) {
    connection = std::make_unique<Sqlite>(from.file);
  } else {
    connection = std::move(from.idle.back());
    from.idle.pop_back();
  }
}

Database::Reader::~Reader() {
  std::lock_guard lock(from.mutex);
  from.idle.push_back(std::move(connection));
}

void Database::Change(Work work, Done done, double expected) {
  const Client client = Working::For();
  {
    std::lock_guard lock(mutex);
    wishes.emplace(client.Place(expected), Wish{client, std::move(work), std::move(done), {}});
  }
  wished.Ring();
}

void Database::Change(Work work) {
  auto made = std::make_shared<std::promise<void>>();  // shared: it may be let go here while it is still telling there
  Change(std::move(work), [made](std::exception_ptr error) { error ? made->set_exception(error) : made->set_value(); });
  Working::Pause others;
  made->get_future().get();
}

bool Database::IsMarkedDamaged(const std::string& file) { return fs::exists(MarkOf(file)); }

void Database::RemoveHalfWritten(const std::string& file) {
  for (const std::string& whole : {file, CopyOf(file)}) RemoveDatabase(NewOf(whole));
}

void Database::WriteCopy() {
  if (IsFreshlyMended(file)) return;
  const std::string copy = CopyOf(file);
  const Fresh fresh(copy);
  const int64_t size = Read([](Sqlite& read) {
    auto rows = read.Ask("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
    return rows.Next() ? rows.Integer(0) : 0;
  });
  constexpr uintmax_t leastLeft = 16 << 20;  // for what has yet to be written into the file, too
  std::error_code unknown;                   // then there seems to be room without end
  if (fs::space(file, unknown).available < 2 * uintmax_t(size) + leastLeft)
    throw std::runtime_error("The disk has too little room for a new " + copy + ", so none is written.");
  Read([&](Sqlite& read) { read.Do("VACUUM INTO ?", fresh.name); });
  try {
    Sqlite written(fresh.name);
    CheckIntegrity(written, file);
  } catch (const DamagedFile&) {  // the last good one stays
    TellDamaged();
    throw;
  }
  PutInPlace(fresh.name, copy);
}

void Database::TellIfDamaged(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const DamagedFile&) {
    TellDamaged();
  } catch (...) {}
}

void Database::TellDamaged() {
  if (!onDamaged || isDamaged.exchange(true)) return;
  Mark(file);
  onDamaged();
}

void Database::MendFromCopy(const std::string& file) {
  const std::string copy = CopyOf(file), damaged = DamagedOf(file);
  if (!fs::exists(copy)) throw std::runtime_error("There is no copy of " + file);
  // A server may have been killed when it had put the damaged one aside, and nothing in its place yet.
  const bool isThere = fs::exists(file), isAside = !isThere && IsMarkedDamaged(file);
  const Fresh fresh(file);
  {
    Sqlite kept(copy);
    CheckIntegrity(kept, copy);
    kept.Do("VACUUM INTO ?", fresh.name);
    Sqlite mended(fresh.name);
    for (const char* sql : Tables) mended.Do(sql);
    BringUpToDate(mended);
  }
  Salvage(fresh.name, isAside ? damaged : file);
  Mark(file);
  PutAside(file);
  try {
    PutInPlace(fresh.name, file);
  } catch (const std::runtime_error&) {
    if (isThere) fs::rename(damaged, file);
    throw;
  }
  fs::remove(MarkOf(file));
}

bool Database::Mend() {
  if (!isDamaged) return false;
  std::unique_lock alone(inUse);
  writer.reset();
  idle.clear();
  try {
    MendFromCopy(file);
  } catch (...) {  // it goes on as it was
    writer.emplace(file);
    throw;
  }
  Open();
  isDamaged = false;
  return true;
}

void Database::MakeChanges() {
  while (true) {
    {
      std::lock_guard lock(mutex);
      if (wishes.empty() && ending) return;
    }
    std::vector<Wish> round;
    MakeRound(round);
    if (round.empty()) wished.Wait();
    for (Wish& wish : round) {
      if (wish.error) TellIfDamaged(wish.error);
      wish.done(wish.error);
    }
  }
}

bool Database::TakeNext(std::vector<Wish>& round) {
  std::lock_guard lock(mutex);
  if (wishes.empty()) return false;
  round.push_back(std::move(wishes.extract(wishes.begin()).mapped()));
  return true;
}

void Database::MakeRound(std::vector<Wish>& round) {
  if (!TakeNext(round)) return;
  const auto end = std::chrono::steady_clock::now() + LongestRound;
  std::shared_lock whole(inUse);
  try {
    writer->Do("BEGIN IMMEDIATE");
    do {
      Wish& wish = round.back();
      Working measured(wish.client);
      writer->Do("SAVEPOINT wish");
      try {
        wish.work(*writer);
      } catch (...) {
        wish.error = std::current_exception();
        writer->Do("ROLLBACK TO wish");
      }
      writer->Do("RELEASE wish");
    } while (std::chrono::steady_clock::now() < end && TakeNext(round));
    writer->Do("COMMIT");
    if (writer->PagesWritten() - emptiedAt >= LongLog) {
      emptiedAt = writer->PagesWritten();
      logIsLong.Ring();
    }
  } catch (...) {  // the disk is full or broken: nothing of this round was kept
    for (Wish& wish : round)
      if (!wish.error) wish.error = std::current_exception();
    try {
      writer->Do("ROLLBACK");
    } catch (...) {  // it had rolled back by itself
    }
  }
}

void Database::EmptyLog() {
  while (true) {
    logIsLong.Wait();
    if (ending) return;
    try {
      Read([](Sqlite& read) { read.Do("PRAGMA wal_checkpoint"); });
    } catch (const std::exception&) {  // they stay in the log
    }
  }
}

}  // namespace Backend
