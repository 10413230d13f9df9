// The threads that answer web calls, by what these cost.
#pragma once
#include <semaphore.h>

#include <atomic>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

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

class Crew {
public:
  explicit Crew(int threads, int politeness = 0);  // the polite give way to the others when processors are few
  ~Crew() { Finish(); }
  void Do(std::function<void()> work);
  void Finish();  // what is being done still is, the rest isn't

private:
  void Run();
  Bell bell;
  std::mutex mutex;  // guards the two below
  std::deque<std::function<void()>> waiting;
  bool finished = false;
  std::vector<std::thread> threads;
};

struct Workers {
  Crew quick{2}, large{2, 5}, slow{2, 5};
  std::atomic<int> waitingForSlow = 0;

  void Finish() {
    for (Crew* crew : {&quick, &large, &slow}) crew->Finish();
  }
};

}  // namespace Backend
