// The threads that answer web calls. Who has taken less of their time goes first.
#pragma once
#include <semaphore.h>

#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

#include "server/shares.h"

namespace Backend {

// Wakes a sleeping thread. Unlike a condition variable it never makes the one who wakes wait until the other has a
// processor; on the network's thread all matches would wait with it.
class Bell {
public:
  Bell() { sem_init(&rings, 0, 0); }
  ~Bell() { sem_destroy(&rings); }
  Bell(const Bell&) = delete;
  void Ring() { sem_post(&rings); }
  void Wait() {
    while (sem_wait(&rings) != 0) {}  // a signal came instead
  }

private:
  sem_t rings;
};

// Measures what is done for somebody, from here to its end.
class Working {
public:
  explicit Working(const Client& client, Bell* next = nullptr);
  ~Working();
  static Client For();  // whom this thread works for

  class Pause {  // while one lives the thread only waits, and lets another one work
  public:
    Pause();
    ~Pause();
  };

private:
  void Count();
  const Client& client;
  Bell* next;  // rung once, when another may work
  std::chrono::steady_clock::time_point since = std::chrono::steady_clock::now();
};

class Crew {
public:
  // `most` at once; the polite give way to the others when processors are few. Who has taken no more than `little`
  // lately is like who has taken nothing.
  explicit Crew(int most, int politeness = 0, double little = NextToNothing);
  ~Crew() { Finish(); }
  // The kinds for which somebody waits take turns: however many want one of them, the others go on.
  void Do(const Client& client, std::function<void()> work, int kind = 0);
  void Finish();  // what was begun; the rest is forgotten

private:
  struct Job {
    Client client;
    std::function<void()> work;
  };
  void Run();
  Job Next();
  const double little;
  Bell bell, free;
  std::mutex mutex;                                   // guards those below
  std::map<int, std::multimap<double, Job>> waiting;  // by kind; none is empty
  int lastKind = 0;
  bool finished = false;
  std::vector<std::thread> threads;
};

struct Workers {
  // Taken by an address before its callers say who they are, by an account, by all accounts of an address, and by all
  // in a network who had passwords checked.
  Shares callers, accounts, households, guessers;
  // Looks who calls, which takes the same short time for everybody: new addresses don't go before those of players.
  Crew door{1, 0, 0.5};
  Crew quick{2};         // short calls, of who has taken little
  Crew patient{2, 5};    // long ones, and all of who has taken much
  Crew passwords{2, 5};  // what hashes a password

  void Finish() {
    for (Crew* crew : {&door, &quick, &patient, &passwords}) crew->Finish();
  }
};

}  // namespace Backend
