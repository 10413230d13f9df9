// The server's one file. Reads run at once on any thread; changes run one after another, each whole or not at all.
// A change counts as made once it is on the disk: changes that come together share that wait. The next is always of him
// who has taken less of the server's time.
#pragma once
#include <atomic>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <shared_mutex>
#include <string>
#include <thread>
#include <vector>

#include "server/damaged_file.h"
#include "server/sqlite.h"
#include "server/workers.h"

namespace Backend {

class Database {
public:
  using Work = std::function<void(Sqlite&)>;
  using Done = std::function<void(std::exception_ptr error)>;  // none: it is on the disk

  Database(const std::string& file, bool mayBeNew);  // a missing one is made only for a new server
  ~Database();                                       // makes all changes asked for

  template <class What>
  auto Read(What what) {
    Reader reader(*this);
    try {
      return what(*reader.connection);
    } catch (const DamagedFile&) {
      TellDamaged();
      throw;
    }
  }
  void Change(Work work, Done done, double expected = 0);  // seconds; `done` is told on the database's thread
  void Change(Work work);                                  // waits for it, and throws what `work` threw

  // A second file beside the first, whole at any time. When the first is damaged, the copy takes its place, with all
  // that can still be read of the damaged one, which is put aside.
  static std::string CopyOf(const std::string& file) { return file + ".copy"; }
  void WriteCopy();  // of all that has been acknowledged; it reads the whole file, and leaves room for as much again
  static bool IsMarkedDamaged(const std::string& file);    // by a server that had no time to mend it
  static void MendFromCopy(const std::string& file);       // while nobody uses it
  bool Mend();                                             // while it is in use; all others wait. False: it is whole
  std::function<void()> onDamaged;                         // told once, on any thread; none: nobody will mend it
  static void RemoveHalfWritten(const std::string& file);  // by a server that was killed

private:
  struct Reader {  // a connection borrowed for one read
    explicit Reader(Database& from);
    ~Reader();
    Database& from;
    std::shared_lock<std::shared_mutex> whole;
    std::unique_ptr<Sqlite> connection;
  };
  struct Wish {
    Client client;
    Work work;
    Done done;
    std::exception_ptr error;
  };
  void Open();
  void TellIfDamaged(const std::exception_ptr& error);
  void TellDamaged();
  void MakeChanges();
  void MakeRound(std::vector<Wish>& round);  // of changes that go to the disk together
  bool TakeNext(std::vector<Wish>& round);
  void EmptyLog();

  std::string file;
  std::atomic<bool> isDamaged = false;
  std::shared_mutex inUse;  // by whoever reads or writes; `Mend` has it alone
  std::optional<Sqlite> writer;
  int emptiedAt = 0;  // pages that it had written when the log was last emptied
  Bell logIsLong;
  std::mutex mutex;  // guards all below
  std::vector<std::unique_ptr<Sqlite>> idle;
  std::multimap<double, Wish> wishes;
  Bell wished;
  std::atomic<bool> ending = false;
  std::thread changing, emptying;
};

}  // namespace Backend
