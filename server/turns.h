// Everyone may have so much worked on at once, and more wait until one of them ends; nobody else waits for it.
// Of those who wait the lowest place is next. Safe to use from any thread.
#pragma once
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

namespace Backend {

using Turn = std::shared_ptr<void>;  // ends when it is let go; not after the Turns it is one of

class Turns {
public:
  // Where several people are one, as at an address, there is no most that may wait: one of them could use it up.
  Turns(int most, size_t mostWaiting = std::numeric_limits<size_t>::max()) : most(most), mostWaiting(mostWaiting) {}

  // Gives a turn if there is one. Else `later` gets it, on the thread on which another of `who` ends. Refuses when too
  // many wait.
  Turn Take(const std::string& who, double place, std::function<void(Turn)> later);
  void Close();  // nobody gets one any more

private:
  struct Line {
    int working = 0;
    std::multimap<double, std::function<void(Turn)>> waiting;
  };
  Turn Make(const std::string& who);
  void End(const std::string& who);

  const int most;
  const size_t mostWaiting;
  std::mutex mutex;  // guards the two below
  std::unordered_map<std::string, Line> lines;
  bool closed = false;
};

}  // namespace Backend
